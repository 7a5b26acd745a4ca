#include "voicehost/television/HostDataManager.h"

#include <ranges>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"

namespace voicehost {

void HostDataManager::Init() {
    const auto& content = GetWorld().System<engine::Folders>().content;
    Read(GetWorld().System<engine::Files>().Read(content / hostRandomEvents).value_or(""));
}

void HostDataManager::Read(std::string_view json) {
    try {
        std::vector<HostEventThreshold> thresholds;
        const engine::Json table = engine::Json::parse(json);
        for (const engine::Json& entry : table.at("hostRandomEvents")) {
            const engine::Json& chances = entry.at("probabilities");
            thresholds.push_back({entry.at("numPlays"),
                                  {chances.at("playGlitchSFX"), chances.at("playCoughSFX"), chances.at("callProactive"),
                                   chances.at("callAnnouncment")}});
        }
        thresholds_ = std::move(thresholds);
    } catch (const engine::Json::exception& error) {
        engine::LogError("Error deserializing host random events: " + std::string(error.what()));
    }
}

std::optional<std::string> HostDataManager::GetRandomEvent(int playCount, float random) const {
    for (const HostEventThreshold& threshold : thresholds_ | std::views::reverse) {
        if (threshold.numPlays > playCount) continue;
        const EventProbabilities& chances = threshold.probabilities;
        float sum = 0;
        for (const auto& [name, chance] : {std::pair{"playGlitchSFX", chances.playGlitchSFX},
                                           {"playCoughSFX", chances.playCoughSFX},
                                           {"callProactive", chances.callProactive},
                                           {"callAnnouncment", chances.callAnnouncment}})
            if (random < (sum += chance)) return name;
        return "callProactive";
    }
    engine::LogError("No threshold found for play count: " + std::to_string(playCount));
    return std::nullopt;
}

}  // namespace voicehost
