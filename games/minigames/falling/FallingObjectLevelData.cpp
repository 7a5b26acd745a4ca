#include "games/minigames/falling/FallingObjectLevelData.h"

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "foundation/log/Logger.h"

namespace minigames {
namespace {

FallingObjectLevelData Read(const engine::Json& level) {
    return {.courseNumber = level.value("courseNumber", ""),
            .question = level.at("question"),
            .passingGrade = level.at("passingGrade"),
            .correctObjectSprites = level.at("correctObjectSprites"),
            .wrongObjectSprites = level.at("wrongObjectSprites"),
            .correctObjectScaleChange = level.value("correctObjectScaleChange", std::vector<float>()),
            .wrongObjectScaleChange = level.value("wrongObjectScaleChange", std::vector<float>())};
}

}  // namespace

std::optional<FallingObjectLevelData> FallingObjectLevelData::Load(engine::World& world, const std::string& name) {
    const std::string file = name + ".json";
    const auto text = world.System<engine::Files>().Read(world.System<engine::Folders>().content / file);
    try {
        const auto level = engine::ParseJson(text.value_or(""));
        if (level) return Read(*level);
        foundation::Logger::LogError("FallingObjects::Level", file + (text ? " isn't JSON." : " is missing."));
    } catch (const engine::Json::exception& error) {
        foundation::Logger::LogError("FallingObjects::Level", file + ": " + error.what());
    }
    return std::nullopt;
}

}  // namespace minigames
