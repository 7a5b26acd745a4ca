#include <initializer_list>

#include "games/tilematch/save/GlobalSave.h"
#include "games/tilematch/save/GraphFormat.h"

namespace tilematch {
using namespace graph;

namespace {

struct Member {
    const char* name;
    Type type;
    Primitive primitive = {};
};

class Writer final {
public:
    std::string bytes;

    template <class T>
    void Number(T value) {
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void Text(std::string_view text) {
        std::size_t left = text.size();
        for (; left >= 0x80; left >>= 7) Number(std::uint8_t(left | 0x80));
        Number(std::uint8_t(left));
        bytes += text;
    }
    void Class(std::int32_t id, const char* name, std::initializer_list<Member> members) {
        Number(Record::Class);
        Number(id);
        Text(name);
        Number(std::int32_t(members.size()));
        for (const Member& member : members) Text(member.name);
        for (const Member& member : members) Number(member.type);
        for (const Member& member : members)
            if (member.type == Type::Primitive) Number(member.primitive);
        Number(kLibrary);
    }
    void Reference(std::int32_t id) {
        Number(Record::Reference);
        Number(id);
    }
};

constexpr std::int32_t kRoot = 1, kArray = 2, kFirstContainer = 3;

void WriteContainers(Writer& writer, const GlobalSave& save) {
    const auto count = std::int32_t(save.saveObjects.size());
    writer.Number(Record::Array);
    writer.Number(kArray);
    writer.Number(std::uint8_t(0));  // with a single rank
    writer.Number(std::int32_t(1));
    writer.Number(count);
    writer.Number(Type::Class);
    writer.Text(kContainerClass);
    writer.Number(kLibrary);
    for (std::int32_t i = 0; i < count; ++i) writer.Reference(kFirstContainer + i);
    for (std::int32_t i = 0; i < count; ++i) {
        const auto& container = save.saveObjects[i];
        writer.Class(kFirstContainer + i, kContainerClass,
                     {{"hash", Type::Primitive, Primitive::Int32},
                      {"json", Type::String},
                      {"<Restored>k__BackingField", Type::Primitive, Primitive::Boolean}});
        writer.Number(container.hash);
        writer.Number(Record::String);
        writer.Number(kFirstContainer + count + i);
        writer.Text(container.json);
        writer.Number(std::uint8_t(0));
    }
}

}  // namespace

std::string WriteGlobalSave(const GlobalSave& save) {
    Writer writer;
    writer.Number(Record::Header);
    for (const std::int32_t number : {kRoot, -1, 1, 0}) writer.Number(number);
    writer.Number(Record::Library);
    writer.Number(kLibrary);
    writer.Text("Quillmont");
    writer.Class(kRoot, kSaveClass,
                 {{"saveObjects", Type::Object},
                  {"saveObjectsList", Type::Object},
                  {"gameTime", Type::Primitive, Primitive::Single},
                  {"lastExitTime", Type::Primitive, Primitive::DateTime},
                  {"lastFlushTime", Type::Primitive, Primitive::Single},
                  {"<Time>k__BackingField", Type::Primitive, Primitive::Single}});
    writer.Reference(kArray);
    writer.Reference(kArray);
    writer.Number(save.gameTime);
    writer.Number(save.lastExitTime);
    writer.Number(0.f);
    writer.Number(0.f);
    WriteContainers(writer, save);
    writer.Number(Record::End);
    return std::move(writer.bytes);
}

}  // namespace tilematch
