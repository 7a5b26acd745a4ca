#include "games/english/lesson/Lesson.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "foundation/log/Logger.h"
#include "games/english/lesson/MinigamesJsonParser.h"

namespace english {

std::optional<Lesson> Lesson::Load(engine::World& world, const std::string& name) {
    const auto text = world.System<engine::Files>().Read(world.System<engine::Folders>().content / (name + ".json"));
    const auto data = text ? MinigamesJsonParser::ParseJson(*text) : std::nullopt;
    Lesson lesson;
    if (data) {
        lesson.pedagogicalLevel = data->pedagogicalLevel;
        lesson.minigameSequence.push_back(MinigamesJsonParser::GenerateExpositionInfo(*data));
        for (const Assignment& assignment : data->assignments)
            if (auto game = MinigamesJsonParser::ParseAssignment(assignment, *data))
                lesson.minigameSequence.push_back(std::move(*game));
        std::erase_if(lesson.minigameSequence, [](const MinigameInfo& game) {
            return game.parameters.size() < (game.minigameType == MinigameType::WordPause ? 2 : 1);  // a song has lines
        });
    }
    if (!lesson.minigameSequence.empty()) return lesson;
    foundation::Logger::LogError("english::Lesson", name + ".json is missing, broken or empty");
    return std::nullopt;
}

std::vector<MinigameInfo> Lesson::GamesToPlay(bool isChallenge) const {
    constexpr std::size_t kGames = 3;
    const auto first = std::ranges::find_if(minigameSequence, [isChallenge](const MinigameInfo& game) {
        return !isChallenge || game.minigameType != MinigameType::Exposition;
    });
    if (first == minigameSequence.end()) return minigameSequence;
    const auto left = std::size_t(minigameSequence.end() - first);
    return {first, first + std::ptrdiff_t(std::min(isChallenge ? 1 : kGames, left))};
}

}  // namespace english
