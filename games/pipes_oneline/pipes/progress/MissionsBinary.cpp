#include "games/pipes_oneline/pipes/progress/MissionsBinary.h"

#include "foundation/storage/ObjectGraph.h"

namespace Pipes {
using namespace foundation::graph;
namespace {

constexpr char kMissionClass[] = "Quillmont.DailyGames.Pipes.MissionData";
constexpr char kLevelClass[] = "Quillmont.DailyGames.Pipes.LevelData";

int NumberOf(const Thing& thing, const char* name) { return int(thing.Get<std::int64_t>(name)); }

LevelData LevelFrom(const Thing& thing) {
    const int stars = NumberOf(thing, "starsNumber");
    if (stars < 0 || stars > int(StarsNumber::THREE)) throw std::runtime_error("so many stars don't exist");
    return {.ID = NumberOf(thing, "ID"),
            .isLocked = NumberOf(thing, "isLocked") == 1,
            .starsNumber = StarsNumber(stars),
            .bestScore = NumberOf(thing, "bestScore")};
}

}  // namespace

std::string WriteMissionsBinary(const std::vector<MissionData>& missions) {
    constexpr std::int32_t kRoot = 1;
    Writer writer(kRoot);
    std::int32_t id = kRoot;
    writer.Array(id, kMissionClass, std::int32_t(missions.size()));
    for (const MissionData& mission : missions) {
        writer.Class(++id, kMissionClass,
                     {{"ID", Type::Primitive, Primitive::Int32},
                      {"isLocked", Type::Primitive, Primitive::Boolean},
                      {"levelsData", Type::Object}});
        writer.Number(std::int32_t(mission.ID));
        writer.Number(std::uint8_t(mission.isLocked));
        writer.Array(++id, kLevelClass, std::int32_t(mission.levelsData.size()));
        for (const LevelData& level : mission.levelsData) {
            writer.Class(++id, kLevelClass,
                         {{"ID", Type::Primitive, Primitive::Int32},
                          {"isLocked", Type::Primitive, Primitive::Boolean},
                          {"starsNumber", Type::Primitive, Primitive::Int32},
                          {"bestScore", Type::Primitive, Primitive::Int32}});
            writer.Number(std::int32_t(level.ID));
            writer.Number(std::uint8_t(level.isLocked));
            writer.Number(std::int32_t(level.starsNumber));
            writer.Number(std::int32_t(level.bestScore));
        }
    }
    return writer.Finish();
}

std::optional<std::vector<MissionData>> ReadMissionsBinary(std::string_view bytes) {
    try {
        const Reader graph(bytes);
        std::vector<MissionData> missions;
        for (const Id one : graph.Root().list) {
            const Thing& thing = graph.Find(one, kMissionClass);
            MissionData& mission = missions.emplace_back(NumberOf(thing, "ID"), NumberOf(thing, "isLocked") == 1);
            for (const Id level : graph.Find(thing.Get<Id>("levelsData")).list)
                mission.levelsData.push_back(LevelFrom(graph.Find(level, kLevelClass)));
        }
        return missions;
    } catch (const std::runtime_error&) {
        return std::nullopt;
    }
}

}  // namespace Pipes
