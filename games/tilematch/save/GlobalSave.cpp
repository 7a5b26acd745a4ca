#include "games/tilematch/save/GlobalSave.h"

#include "foundation/storage/ObjectGraph.h"

namespace tilematch {
using namespace foundation::graph;
namespace {

constexpr char kSaveClass[] = "Quillmont.DailyGames.TileMatch.GlobalSave";
constexpr char kContainerClass[] = "Quillmont.DailyGames.TileMatch.SavedDataContainer";
constexpr std::int32_t kRoot = 1, kArray = 2, kFirstContainer = 3;

void WriteContainers(Writer& writer, const GlobalSave& save) {
    const auto count = std::int32_t(save.saveObjects.size());
    writer.Array(kArray, kContainerClass, count);
    for (std::int32_t i = 0; i < count; ++i) writer.Reference(kFirstContainer + i);
    for (std::int32_t i = 0; i < count; ++i) {
        const auto& container = save.saveObjects[std::size_t(i)];
        writer.Class(kFirstContainer + i, kContainerClass,
                     {{"hash", Type::Primitive, Primitive::Int32},
                      {"json", Type::String},
                      {"<Restored>k__BackingField", Type::Primitive, Primitive::Boolean}});
        writer.Number(container.hash);
        writer.String(kFirstContainer + count + i, container.json);
        writer.Number(std::uint8_t(0));
    }
}

GlobalSave Build(const Reader& graph) {
    const Thing& root = graph.Root();
    if (root.className != kSaveClass) throw std::runtime_error("not a save");
    GlobalSave save{.gameTime = root.Get<float>("gameTime"), .lastExitTime = root.Get<std::int64_t>("lastExitTime")};
    const Id objects = root.Get<Id>("saveObjects");
    if (objects.id == 0) return save;
    for (const Id id : graph.Find(objects).list) {
        if (id.id == 0) continue;
        const Thing& container = graph.Find(id, kContainerClass);
        const Id json = container.Get<Id>("json");
        save.saveObjects.push_back(
            {std::int32_t(container.Get<std::int64_t>("hash")), json.id == 0 ? std::string() : graph.Find(json).text});
    }
    return save;
}

}  // namespace

std::string WriteGlobalSave(const GlobalSave& save) {
    Writer writer(kRoot);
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
    return writer.Finish();
}

std::optional<GlobalSave> ReadGlobalSave(std::string_view bytes) {
    try {
        return Build(Reader(bytes));
    } catch (const std::runtime_error&) {
        return std::nullopt;
    }
}

}  // namespace tilematch
