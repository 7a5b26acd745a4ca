#include "engine/skeleton/SkeletonData.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

using Place = SkeletonData::Place;

/// Where the named one stands in a list.
template <class List>
int IndexOf(const List& list, const std::string& name, const char* what) {
    const auto found = std::ranges::find(list, name);
    if (found == list.end()) throw std::invalid_argument("no " + std::string(what) + " " + name);
    return int(found - list.begin());
}

/// Empty when it is missing.
const Json& Part(const Json& object, const char* name) {
    static const Json kNothing = Json::object();
    const auto part = object.find(name);
    return part == object.end() ? kNothing : *part;
}

Place ReadPlace(const Json& numbers, std::size_t first) {
    return {{numbers.at(first).get<float>(), numbers.at(first + 1).get<float>()}, numbers.at(first + 2).get<float>()};
}

Ease ReadEase(const std::string& name) {
    if (name == "Linear") return Ease::Linear;
    if (name == "InOutSine") return Ease::InOutSine;
    throw std::invalid_argument("no ease " + name);
}

/// Reads the table part by part; each needs those before it.
class Reader final {
public:
    explicit Reader(const Json& table) : table_(table) {}

    SkeletonData Read() {
        data_.height = table_.at("height").get<float>();
        ReadBones();
        ReadSlots();
        ReadBodies();
        for (const auto& [name, place] : table_.at("pictures").items()) {
            const float width = place.at(2), height = place.at(3);
            data_.pictures[name] = {place.at(0).get<float>() - width / 2, place.at(1).get<float>() - height / 2, width,
                                    height};
        }
        for (const auto& [name, skin] : table_.at("skins").items()) data_.skins[name] = ReadSkin(skin);
        for (const auto& [name, movement] : table_.at("animations").items())
            data_.movements[name] = ReadMovement(movement);
        return std::move(data_);
    }

private:
    void ReadBones() {
        for (const auto& [name, bone] : table_.at("bones").items()) {
            const int parent = bone.at(0).is_null() ? -1 : Bone(bone.at(0));
            bones_.push_back(name);
            data_.bones.push_back({parent, ReadPlace(bone, 1), bone.size() > 4 ? bone.at(4).get<float>() : 1});
        }
    }

    void ReadSlots() {
        for (const auto& [name, bone] : table_.at("slots").items()) data_.slots.push_back({name, Bone(bone)});
    }

    void ReadBodies() {
        for (const auto& [name, body] : table_.at("bodies").items()) {
            SkeletonData::Body& read = data_.bodies[name];
            for (const auto& [bone, place] : Part(body, "bones").items())
                read.rest.emplace_back(Bone(bone), ReadPlace(place, 0));
            for (const auto& [movement, instead] : Part(body, "plays").items()) read.movements[movement] = instead;
        }
    }

    SkeletonSkin ReadSkin(const Json& skin) const {
        SkeletonSkin read;
        for (const auto& [place, picture] : skin.items()) {
            const std::size_t colon = std::min(place.find(':'), place.size());
            SkeletonPicture hung{.slot = Slot(place.substr(0, colon))};
            if (colon < place.size()) hung.variant = place.substr(colon + 1);
            if (picture.is_array()) hung.tint = ReadColor(table_.at("tints").at(picture.at(1).get<std::string>()));
            if (!picture.is_null()) hung.name = picture.is_array() ? picture.at(0) : picture;
            if (!hung.name.empty() && !data_.pictures.ContainsKey(hung.name))
                throw std::invalid_argument("no place for the picture " + hung.name);
            read.pictures.push_back(std::move(hung));
        }
        return read;
    }

    SkeletonData::Movement ReadMovement(const Json& movement) const {
        SkeletonData::Movement read{
            .seconds = movement.at("seconds"), .loops = movement.at("loop"), .ease = ReadEase(movement.at("ease"))};
        for (const auto& [bone, keys] : Part(movement, "turn").items())
            read.turns.push_back(ReadTrack<float>(Bone(bone), keys, [](const Json& key) { return key.at(1); }));
        for (const auto& [bone, keys] : Part(movement, "place").items())
            read.places.push_back(ReadTrack<Vec2>(Bone(bone), keys, [](const Json& key) {
                return Vec2{key.at(1), key.at(2)};
            }));
        for (const auto& [slot, keys] : Part(movement, "show").items())
            read.variants.push_back(
                ReadTrack<std::string>(Slot(slot), keys, [](const Json& key) { return key.at(1); }));
        return read;
    }

    template <class T, class ReadValue>
    static SkeletonData::Track<T> ReadTrack(int target, const Json& keys, ReadValue value) {
        SkeletonData::Track<T> track{target, {}};
        for (const Json& key : keys) track.keys.emplace_back(key.at(0).get<float>(), value(key));
        if (track.keys.empty()) throw std::invalid_argument("a movement without keys");
        return track;
    }

    int Bone(const std::string& name) const { return IndexOf(bones_, name, "bone"); }
    int Slot(const std::string& name) const {
        const int slot = data_.FindSlot(name);
        if (slot < 0) throw std::invalid_argument("no slot " + name);
        return slot;
    }

    const Json& table_;
    SkeletonData data_;
    std::vector<std::string> bones_;
};

}  // namespace

void SkeletonSkin::Add(const SkeletonSkin& other) {
    for (const SkeletonPicture& picture : other.pictures) {
        const auto old =
            std::ranges::find_if(pictures, [&](const SkeletonPicture& each) { return each.SamePlace(picture); });
        if (old == pictures.end())
            pictures.push_back(picture);
        else
            *old = picture;
    }
}

Color ReadColor(const std::string& text) {
    if (text.size() != 7 || text[0] != '#') throw std::invalid_argument("no colour " + text);
    return Color::Hex(unsigned(std::stoul(text.substr(1), nullptr, 16)));
}

std::shared_ptr<const SkeletonData> SkeletonData::Read(const Json& table) {
    try {
        return std::make_shared<const SkeletonData>(Reader(table).Read());
    } catch (const std::exception& mistake) {
        LogError("A skeleton can't be read: " + std::string(mistake.what()));
        return nullptr;
    }
}

int SkeletonData::FindSlot(const std::string& name) const {
    const auto slot = std::ranges::find(slots, name, &Slot::name);
    return slot == slots.end() ? -1 : int(slot - slots.begin());
}

}  // namespace engine
