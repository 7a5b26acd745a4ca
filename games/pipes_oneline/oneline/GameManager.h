#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "games/pipes_oneline/oneline/levels/LevelText.h"

namespace engine {
class World;
}

namespace OneLine {

enum class PackType { Beginner, Medium, Expert, Master };
inline constexpr std::array kPacks{PackType::Beginner, PackType::Medium, PackType::Expert, PackType::Master};
inline constexpr int LevelsCount(PackType pack) { return std::array{99, 100, 50, 51}[std::size_t(pack)]; }
const char* NameOf(PackType pack);

enum class GameState { SELECT_GAME, SELECT_PACK, SELECT_LEVEL, PLAYING, WIN, PAUSING };

/// Which lawn is played and which ones were mown. It outlives the scene: world.System<GameManager>().
class GameManager final {
public:
    explicit GameManager(engine::World& world);

    GameState gameState = GameState::SELECT_GAME;
    PackType currentPackType = PackType::Beginner;
    int currentLevel = 1;  // of the pack

    /// From the number that stands for all levels of all packs, from 1 to 300. Others are brought into that range.
    void ChooseLevel(int number);
    /// None when the level has no file, or a broken one.
    std::optional<Level> LoadLevel() const;

    /// The levels of a pack that were passed, in that order; of the child who is signed in on this device.
    std::vector<int> LevelsPassed(PackType pack) const;
    void NotePassed();

private:
    engine::World& world_;
};

}  // namespace OneLine
