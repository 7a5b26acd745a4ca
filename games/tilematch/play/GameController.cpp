#include "games/tilematch/play/GameController.h"

#include <algorithm>
#include <charconv>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "foundation/log/Logger.h"
#include "foundation/screens/ScreenSwapper.h"
#include "games/tilematch/coins/CurrencyController.h"
#include "games/tilematch/coins/CurrencyUIPanelSimple.h"
#include "games/tilematch/lives/LivesManager.h"
#include "games/tilematch/map/MapBehavior.h"
#include "games/tilematch/play/AudioController.h"
#include "games/tilematch/play/FirstLevelTutorial.h"
#include "games/tilematch/play/TileBehavior.h"
#include "games/tilematch/save/LevelSave.h"
#include "games/tilematch/save/SaveController.h"
#include "ui/Popup.h"
#include "ui/ResultSheet.h"

namespace tilematch {
using namespace engine;
using foundation::Logger;

namespace {

constexpr char kLevels[] = "Games_Data/TileMatch/levels.txt";
constexpr int kLastLevel = 199;
constexpr Vec2 kField{1380, 980};  // room for the tiles
constexpr float kSmallestCell = 150, kLargestCell = 190;

/// Every level looks out on another place than the one before, and sounds like it.
struct Place {
    std::string ground, music;
};
const Place& PlaceOf(int level) {
    static const Place kPlaces[]{{"ground-picnic/picnic", "tiles"},
                                 {"ground-beach/beach", "beach"},
                                 {"ground-autumn/autumn", "autumn"},
                                 {"ground-night/night", "night"}};
    return kPlaces[std::size_t(level) % std::size(kPlaces)];
}

Vec2 Larger(Vec2 a, Vec2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }

}  // namespace

void GameController::OnStart() {
    const auto text = GetWorld().System<Files>().Read(GetWorld().System<Folders>().content / kLevels);
    if (!text) Logger::LogError(this, std::string(kLevels) + " is missing");
    database_ = LevelDatabase::Parse(text.value_or(""));
    map->OnLevelClicked.Add(*this, &GameController::OnLevelOnMapSelected);
    if (auto* host = GetWorld().Find<shell::DailyHost>(true)) host->StartInitPGDailyGame(*this);
    LoadLevel(GetLevelInfo());
}

/// Doors count levels from 1, as the map does.
int GameController::GetLevelInfo() const {
    const std::string text = GetWorld().System<Preferences>().GetText("TileMatch_level", "1");
    int number = 1;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::clamp(number, 1, kLastLevel + 1) - 1;
}

void GameController::LoadLevel(int index) {
    levelIndex_ = index;
    Random& random = GetWorld().random;
    const int real = ChooseLevel(index);
    const LevelData* data = database_.GetLevel(real);
    if (!data) return Logger::LogError(this, "There is no level to play."), ExitGame();
    level_.emplace(*data, database_.AvailableForLevel(real, random), random);
    inDock_ = 0;
    WarnOfFullDock(false);
    revived_ = false;
    StopRoutine(changingPlace_);
    changingPlace_ = StartRoutine(ChangePlace());
    SpawnTiles();
    PlaySpawnAnimation();
    tutorial->StartTutorial();
}

/// Without a pause: the place before is seen until this one can be.
Routine<> GameController::ChangePlace() {
    const Place& place = PlaceOf(levelIndex_);
    audio->PlayMusic(place.music);
    Pictures& pictures = GetWorld().System<Pictures>();
    co_await Until([&] { return pictures.Preload(place.ground.substr(0, place.ground.find('/'))); });
    ground->SetSprite(place.ground);
}

/// Beyond the last level one is drawn, and drawn anew only after it was won.
int GameController::ChooseLevel(int index) {
    SaveController& saves = GetWorld().System<SaveController>();
    LevelSave& save = saves.GetSaveObject<LevelSave>("level");
    const bool goesOn = save.IsPlayingRandomLevel && save.DisplayLevelIndex == index;
    if (!goesOn || !database_.GetLevel(save.RealLevelIndex)) {
        save.RealLevelIndex = save.LastPlayerLevelIndex = database_.GetRandomLevelIndex(index, GetWorld().random);
        save.IsPlayingRandomLevel = save.RealLevelIndex != index;
    }
    save.DisplayLevelIndex = index;
    saves.MarkAsSaveIsRequired();
    return save.RealLevelIndex;
}

/// The next level is reached now. Whoever plays an old one again gets a quarter of its coins.
int GameController::SaveWin() {
    SaveController& saves = GetWorld().System<SaveController>();
    LevelSave& save = saves.GetSaveObject<LevelSave>("level");
    const LevelData* level = database_.GetLevel(save.RealLevelIndex);
    save.IsPlayingRandomLevel = false;
    const bool isFirstTime = ++save.DisplayLevelIndex > save.MaxReachedLevelIndex;
    if (isFirstTime) save.MaxReachedLevelIndex = save.DisplayLevelIndex;
    const int reward = isFirstTime ? level->coinsReward : level->coinsReward / 4;
    GetWorld().System<CurrencyController>().Add(reward);
    return reward;
}

/// As large as the field allows, with what is there in its middle.
void GameController::SpawnTiles() {
    const std::vector<Tile>& tiles = level_->Board().Tiles();
    Vec2 high{-99, -99}, low{-99, -99};
    for (const Tile& tile : tiles) {
        const Vec2 place = level_->Board().GetPosition(tile);
        high = Larger(high, place);
        low = Larger(low, -place);
    }
    const Vec2 extent = high + low + Vec2{1, 1};
    cell_ = std::clamp(std::min(kField.x / extent.x, kField.y / extent.y), kSmallestCell, kLargestCell);
    middle_ = (high - low) / 2;

    for (std::size_t i = tiles_.size(); i < tiles.size(); ++i) {
        TileBehavior& tile = *Copy(tileTemplate, *board).Get<TileBehavior>();
        tile.OnObjectClicked.Add(*this, [this, i] { OnObjectClicked(int(i)); });
        tiles_.push_back(tile);
    }
    for (std::size_t i = 0; i < tiles_.size(); ++i) {
        tiles_[i]->GetObject().SetActive(i < tiles.size());
        if (i >= tiles.size()) continue;
        const Vec2 place = (level_->Board().GetPosition(tiles[i]) - middle_) * cell_;
        tiles_[i]->Init(tiles[i], place, cell_ / TileBehavior::kCell);
        tiles_[i]->GetObject().MoveToFront();
    }
    ShowLinks();
}

/// Layer after layer from below, or all at random, or each layer from another side; the places of the dock come
/// meanwhile.
void GameController::PlaySpawnAnimation() {
    constexpr double kLayer = 0.22, kColumn = 0.03, kAnywhere = 0.7, kGrowing = 0.4;
    constexpr double kCovered = 0.7;  // until the cover that the child came by opens
    constexpr Vec2 kSides[]{{1800, 0}, {0, 1100}, {-1800, 0}, {0, -1100}};
    Random& random = GetWorld().random;
    const double start = foundation::ScreenSwapper::IsAnimating ? kCovered : 0;
    const std::vector<Tile>& tiles = level_->Board().Tiles();
    spawning_ = 0;
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        const int layer = tiles.front().position.layerId - tiles[i].position.layerId;
        double delay = start + kLayer * layer;
        Vec2 from;
        if (levelIndex_ % 3 == 0) delay += kColumn * tiles[i].position.x;
        if (levelIndex_ % 3 == 1) delay = start + random.Between(0, kAnywhere);
        if (levelIndex_ % 3 == 2) from = kSides[layer % 4];
        tiles_[i]->PlaySpawnAnimation(delay, from);
        spawning_ = std::max(spawning_, delay + kGrowing);
    }
    for (const auto& slot : slots) {
        slot->GetTransform().SetScale(0);
        Scale(*slot, 1, 0.3).SetDelay(start + random.Between(0, 0.2f)).SetEase(Ease::OutCubic);
    }
    Sequence(*this).Wait(start).Call(
        [this] { audio->PlayLoopingSound("lay-out-" + std::to_string(GetWorld().random.Whole(1, 3))); });
}

bool GameController::IsGameActive() const {
    return level_ && spawning_ <= 0 && level_->GetState() == LevelController::State::Playing && !closed_;
}

Vec2 GameController::PositionOf(int tile) const { return tiles_[std::size_t(tile)]->GetTransform().WorldPosition(); }

void GameController::OnObjectClicked(int index) {
    if (!IsGameActive()) return;
    const Tile& tile = level_->Board().Tiles()[index];
    const TileEffectType effect = tile.effect;
    const auto answer = level_->OnObjectClicked(index);
    if (answer == LevelController::Answer::Ignored) return;
    const bool taken = answer == LevelController::Answer::Taken;
    audio->PlaySound(taken ? "tile" : "tile-blocked", 1, taken ? audio->AnyPitch() : 1);
    if (effect == TileEffectType::Link) audio->PlaySound(taken ? "band-snap" : "band-lock", 0.5f);
    if (!taken) {
        if (effect == TileEffectType::Crate)
            audio->PlaySound(tile.isClickable ? "crate-crack" : "crate-lock", 0.3f, audio->AnyPitch());
        if (effect == TileEffectType::Ice) audio->PlaySound("ice-lock", 0.5f, audio->AnyPitch());
        tiles_[index]->Shake();
    }
    ShowTiles();
    tutorial->StartTutorial();
}

void GameController::OnUpdate() {
    if (!level_) return;
    const double seconds = GetWorld().clock.delta;
    if (spawning_ > 0) {
        spawning_ -= seconds;
        if (spawning_ <= 0) audio->StopLoopingSound();
        return;
    }
    if (!level_->Advance(seconds)) return;
    ShowTiles();
    ShowEnd();
}

void GameController::ShowTiles() {
    const std::vector<Tile>& tiles = level_->Board().Tiles();
    std::vector<int> slotOf(tiles.size(), -1);
    for (std::size_t i = 0; i < level_->Dock().Slots().size(); ++i) slotOf[level_->Dock().Slots()[i].tile] = int(i);
    for (std::size_t i = 0; i < tiles.size(); ++i) tiles_[i]->Show(tiles[i], slotOf[i]);
    ShowLinks();
    ShowFreeSlots();
}

/// Those that have just become free flash.
void GameController::ShowFreeSlots() {
    const std::size_t before = std::exchange(inDock_, level_->Dock().Slots().size());
    for (std::size_t i = inDock_; i < std::min(before, outlines.size()); ++i) {
        outlines[i]->GetTransform().SetScale(1);
        Scale(*outlines[i], 0, 0.3).SetEase(Ease::InQuad);
    }
    WarnOfFullDock(level_->Dock().GetSlotsAvailable() == 1);
}

/// The last place has a red rim while it is the only one left.
void GameController::WarnOfFullDock(bool isOn) {
    constexpr Color kWarning = Color::Hex(0xff7a68);
    if (std::exchange(isWarning_, isOn) == isOn) return;
    Object& rim = *outlines.back();
    StopTweens(rim);
    rim.Get<Picture>()->SetColor(isOn ? kWarning : Color{});
    rim.GetTransform().SetScale(isOn ? 1 : 0);
    if (isOn) Scale(rim, 1.08f, 0.45).SetEase(Ease::InOutSine).Swing();
}

/// The upper tile of each pair wears the ribbon.
void GameController::ShowLinks() {
    const LevelRepresentation& cells = level_->Board();
    for (int i = 0; i < int(cells.Tiles().size()); ++i) {
        const int other = cells.Tiles()[i].linked;
        const bool wearsIt = other >= 0 && other < i;
        tiles_[i]->ShowLink(wearsIt ? cells.GetPosition(cells.Tiles()[other]) - cells.GetPosition(cells.Tiles()[i])
                                    : Vec2{});
    }
}

void GameController::ShowEnd() {
    if (level_->GetState() == LevelController::State::Playing) return;
    const bool won = level_->GetState() == LevelController::State::Won;
    exitGamePopup->Close();
    settingsPopup->Close();
    passed_ = passed_ || won;
    mapButton->SetActive(!isFromMap_);
    reviveButton->SetActive(!revived_);
    audio->PlaySound(won ? "level-complete" : "level-failed");
    won ? ShowWin() : tryAgainPopup->Open();
}

/// The three alike come one by one; then the coins fly out of them.
void GameController::ShowWin() {
    constexpr double kThree = 1.1;  // seconds
    const int reward = SaveWin();
    completePopup->Open(3);
    coins->SetAmount(GetWorld().System<CurrencyController>().Get() - reward);
    Sequence(*this).Wait(kThree).Call([this] {
        if (completePopup->popup->IsOpen()) coins->FlyIn(*completePopup->earned[1]);
    });
}

void GameController::Revive() {
    if (level_->GetState() != LevelController::State::Lost) return;  // another finger has begun anew
    revived_ = true;
    level_->Revive();
    ShowTiles();
    // The tiles that are back lie among the others again.
    for (std::size_t i = 0; i < level_->Board().Tiles().size(); ++i)
        if (level_->Board().Tiles()[i].place == Tile::Place::Board) tiles_[i]->GetObject().MoveToFront();
}

void GameController::ExitGame() {
    if (!std::exchange(closed_, true)) onClose.Raise(*this, GameType, passed_);
}

// The map.

void GameController::ReturnToMenu() {
    SaveController& saves = GetWorld().System<SaveController>();
    map->Show(saves.GetSaveObject<LevelSave>("level").MaxReachedLevelIndex);
}

void GameController::OnLevelOnMapSelected(int index) {
    if (closed_ || !map->ActiveAndEnabled() || !HasLife()) return;  // two fingers choose one level
    constexpr double kChangeOfMind = 2;                             // seconds
    audio->PlaySound("button");
    map->Hide();
    isFromMap_ = true;
    LoadLevel(index);
    Sequence(*this).Wait(kChangeOfMind).Call([this] {
        LivesManager(GetWorld().System<SaveController>()).RemoveLife();
    });
}

void GameController::ReplayLevel() {
    if (isFromMap_) {
        if (!HasLife()) return ReturnToMenu();
        LivesManager(GetWorld().System<SaveController>()).RemoveLife();
    }
    LoadLevel(levelIndex_);
}

/// Tells when one comes if there is none.
bool GameController::HasLife() {
    if (LivesManager(GetWorld().System<SaveController>()).Lives() > 0) return true;
    addLivesPanel->Open();
    return false;
}

}  // namespace tilematch
