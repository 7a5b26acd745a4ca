#include <cstring>
#include <map>
#include <stdexcept>
#include <variant>

#include "games/tilematch/save/GlobalSave.h"
#include "games/tilematch/save/GraphFormat.h"

namespace tilematch {
using namespace graph;

namespace {

constexpr std::int32_t kMostMembers = 64, kMostObjects = 100'000;
constexpr int kDeepest = 16;

[[noreturn]] void Fail(const char* why) { throw std::runtime_error(why); }

/// An object of the graph that a value stands for; 0 is none.
struct Id {
    std::int32_t id = 0;
};
using Value = std::variant<Id, std::int64_t, float>;

struct Member {
    std::string name;
    Type type = Type::Object;
    Primitive primitive = {};
};
struct Shape {
    std::string name;
    std::vector<Member> members;
};
/// Any object: a text, a list, or a class with its values.
struct Thing {
    std::string text;
    std::vector<Id> list;
    std::string className;
    std::map<std::string, Value> values;
};

class Reader final {
public:
    explicit Reader(std::string_view bytes) : bytes_(bytes) {}

    GlobalSave Read() {
        if (Number<Record>() != Record::Header) Fail("no header");
        const auto root = Number<std::int32_t>();
        for (int i = 0; i < 3; ++i) Number<std::int32_t>();
        while (Next() != Record::End) ReadRecord(0);
        return Build(root);
    }

private:
    template <class T>
    T Number() {
        if (bytes_.size() < sizeof(T)) Fail("cut off");
        T value;
        std::memcpy(&value, bytes_.data(), sizeof value);
        bytes_.remove_prefix(sizeof value);
        return value;
    }
    Record Next() const { return bytes_.empty() ? Fail("cut off"), Record::End : Record(bytes_.front()); }
    std::int32_t Count(std::int32_t most) {
        const auto count = Number<std::int32_t>();
        if (count < 0 || count > most) Fail("a count is out of bounds");
        return count;
    }
    std::string Text() {
        std::size_t size = 0;
        for (int shift = 0;; shift += 7) {
            const auto byte = Number<std::uint8_t>();
            if (shift > 28) Fail("a text is too long");
            size |= std::size_t(byte & 0x7f) << shift;
            if (byte < 0x80) break;
        }
        if (size > bytes_.size()) Fail("cut off");
        std::string text(bytes_.substr(0, size));
        bytes_.remove_prefix(size);
        return text;
    }

    void ReadType(Member& member) {
        if (member.type == Type::Primitive || member.type == Type::PrimitiveArray)
            member.primitive = Number<Primitive>();
        if (member.type == Type::SystemClass || member.type == Type::Class) Text();
        if (member.type == Type::Class) Number<std::int32_t>();
        if (member.type > Type::StringArray) Fail("an unknown type");
    }
    Value ReadPrimitive(Primitive primitive) {
        switch (primitive) {
            case Primitive::Boolean:
                return std::int64_t(Number<std::uint8_t>());
            case Primitive::Int32:
                return std::int64_t(Number<std::int32_t>());
            case Primitive::Single:
                return Number<float>();
            case Primitive::DateTime:
                return Number<std::int64_t>();
        }
        Fail("an unknown type");
    }

    /// The object that it is or stands for.
    Id ReadRecord(int depth) {
        if (depth > kDeepest || things_.size() > std::size_t(kMostObjects)) Fail("too much");
        switch (Number<Record>()) {
            case Record::Library:
                Number<std::int32_t>(), Text();
                return depth > 0 ? ReadRecord(depth + 1) : Id{};
            case Record::Null:
                return {};
            case Record::Reference:
                return {Number<std::int32_t>()};
            case Record::String: {
                const Id id{Number<std::int32_t>()};
                things_[id.id].text = Text();
                return id;
            }
            case Record::Class:
                return ReadClass(true, depth);
            case Record::SystemClass:
                return ReadClass(false, depth);
            case Record::ClassWithId: {
                const Id id{Number<std::int32_t>()};
                const auto shape = shapes_.find(Number<std::int32_t>());
                if (shape == shapes_.end()) Fail("an unknown class");
                return ReadValues(id, shape->second, depth);
            }
            case Record::Array:
                return ReadArray(depth);
            case Record::ObjectArray: {
                const Id id{Number<std::int32_t>()};
                return ReadList(id, Count(kMostObjects), depth);
            }
            default:
                Fail("an unknown record");
        }
    }
    Id ReadClass(bool hasLibrary, int depth) {
        const Id id{Number<std::int32_t>()};
        Shape shape{.name = Text()};
        shape.members.resize(Count(kMostMembers));
        for (Member& member : shape.members) member.name = Text();
        for (Member& member : shape.members) member.type = Number<Type>();
        for (Member& member : shape.members) ReadType(member);
        if (hasLibrary) Number<std::int32_t>();
        return ReadValues(id, shapes_[id.id] = std::move(shape), depth);
    }
    Id ReadValues(Id id, const Shape& shape, int depth) {
        Thing thing{.className = shape.name};
        for (const Member& member : std::vector(shape.members))
            thing.values[member.name] =
                member.type == Type::Primitive ? ReadPrimitive(member.primitive) : Value(ReadRecord(depth + 1));
        things_[id.id] = std::move(thing);
        return id;
    }
    Id ReadArray(int depth) {
        const Id id{Number<std::int32_t>()};
        if (Number<std::uint8_t>() != 0 || Number<std::int32_t>() != 1) Fail("an unknown kind of list");
        const std::int32_t count = Count(kMostObjects);
        Member element{.type = Number<Type>()};
        if (element.type == Type::Primitive) Fail("an unknown kind of list");
        ReadType(element);
        return ReadList(id, count, depth);
    }
    Id ReadList(Id id, std::int32_t count, int depth) {
        std::vector<Id> list;
        while (std::int32_t(list.size()) < count) {
            const Record next = Next();
            if (next != Record::Nulls && next != Record::Nulls256) {
                list.push_back(ReadRecord(depth + 1));
                continue;
            }
            Number<Record>();
            const int nulls = next == Record::Nulls ? Count(kMostObjects) : Number<std::uint8_t>();
            if (nulls == 0 || nulls > count - std::int32_t(list.size())) Fail("a count is out of bounds");
            list.resize(list.size() + nulls);
        }
        things_[id.id].list = std::move(list);
        return id;
    }

    const Thing& Find(Id id) const {
        const auto found = things_.find(id.id);
        return found == things_.end() ? Fail("something is missing"), things_.begin()->second : found->second;
    }
    template <class T>
    static T Get(const Thing& thing, const char* name) {
        const auto found = thing.values.find(name);
        const T* value = found == thing.values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : (Fail("something is missing"), T{});
    }
    GlobalSave Build(std::int32_t root) const {
        const Thing& top = Find({root});
        if (top.className != kSaveClass) Fail("not a save");
        GlobalSave save{.gameTime = Get<float>(top, "gameTime"),
                        .lastExitTime = Get<std::int64_t>(top, "lastExitTime")};
        const Id objects = Get<Id>(top, "saveObjects");
        if (objects.id == 0) return save;
        for (const Id id : Find(objects).list) {
            if (id.id == 0) continue;
            const Thing& container = Find(id);
            if (container.className != kContainerClass) Fail("not a record");
            const Id json = Get<Id>(container, "json");
            save.saveObjects.push_back(
                {std::int32_t(Get<std::int64_t>(container, "hash")), json.id == 0 ? std::string() : Find(json).text});
        }
        return save;
    }

    std::string_view bytes_;
    std::map<std::int32_t, Shape> shapes_;
    std::map<std::int32_t, Thing> things_;
};

}  // namespace

std::optional<GlobalSave> ReadGlobalSave(std::string_view bytes) {
    try {
        return Reader(bytes).Read();
    } catch (const std::runtime_error&) {
        return std::nullopt;
    }
}

}  // namespace tilematch
