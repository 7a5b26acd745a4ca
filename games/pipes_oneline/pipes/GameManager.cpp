#include "games/pipes_oneline/pipes/GameManager.h"

#include <array>
#include <cmath>
#include <utility>

#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Shakes.h"
#include "engine/show/Picture.h"
#include "engine/sound/Speaker.h"
#include "engine/widgets/Button.h"
#include "foundation/sound/SoundCaller.h"
#include "games/pipes_oneline/pipes/AudioClips.h"
#include "games/pipes_oneline/pipes/DataManager.h"
#include "games/pipes_oneline/pipes/GridCell.h"
#include "games/pipes_oneline/pipes/Pipe.h"
#include "games/pipes_oneline/pipes/Timer.h"
#include "games/pipes_oneline/select/LevelTag.h"
#include "games/pipes_oneline/select/SelectWindow.h"
#include "shell/lessons/MiniGameBackToMainScript.h"
#include "ui/Picture.h"
#include "ui/Popup.h"

namespace Pipes {
using namespace engine;
namespace {

std::string NameOf(int sides) {
    std::string name;
    for (const auto& [side, word] :
         {std::pair{side::left, "left"}, {side::top, "top"}, {side::right, "right"}, {side::bottom, "bottom"}})
        if (sides & side) name += (name.empty() ? "" : "-") + std::string(word);
    return name;
}

/// From the middle of a cell to that of its side, in cells.
Vec2 Towards(int side) {
    switch (side) {
        case side::left:
            return {-0.5f, 0};
        case side::right:
            return {0.5f, 0};
        case side::top:
            return {0, 0.5f};
        default:
            return {0, -0.5f};
    }
}

/// The way through a cell: straight, or on a quarter circle round its corner.
void AddPart(std::vector<Vec2>& way, Vec2 middle, Vec2 entry, Vec2 exit) {
    way.push_back(entry);
    const Vec2 corner = entry + exit - middle;
    if (exit != middle && Distance(corner, middle) > 1) {
        constexpr int kSteps = 6;
        for (int step = 1; step < kSteps; ++step) {
            const float angle = 1.5708f * float(step) / kSteps;
            way.push_back(corner + (middle - exit) * std::cos(angle) + (middle - entry) * std::sin(angle));
        }
    }
    way.push_back(exit);
}

Vec2 PointOn(const std::vector<Vec2>& way, float distance) {
    for (std::size_t i = 1; i < way.size(); ++i) {
        const float length = Distance(way[i - 1], way[i]);
        if (distance <= length) return Lerp(way[i - 1], way[i], length > 0 ? distance / length : 0);
        distance -= length;
    }
    return way.back();
}

}  // namespace

// Building.

void GameManager::OnStart() {
    shell::MiniGameBackToMainScript& home = *data->home;
    home.button->Get<Button>()->onClick.Add(*this, [this] { Pause(); });
    home.exitPopup->onClosed.Add(*this, [this] { Resume(); });
    timer->onTimeOver = [this] {
        isRunning_ = false;
        audio->lose->PlaySingleClip();
        onLost();
    };
    StartLevel();
}

void GameManager::StartLevel() {
    StopRoutines();
    hint_ = 0;
    audio->StopCountdown();
    isRunning_ = false;
    const auto level = data->LoadLevel();
    if (!level) return onNoLevel();
    board_ = Board(*level);
    BuildTheGrid();
    tag->Show(ThemeOf(data->Mission()).title, data->LevelNumber());
    timer->Show(ThemeOf(data->Mission()).seconds);
    CheckLevelComplete();
    if (!IsWon()) hint_ = StartRoutine(PlayHint());
}

void GameManager::BuildTheGrid() {
    constexpr float kLargestCell = 250, kFrame = 46;
    constexpr Vec2 kRoom{1270, 900};
    const std::string theme = ThemeOf(data->Mission()).name;
    const Vec2 size{float(board_.Plan().columns), float(board_.Plan().rows)};
    cell_ = std::min({kLargestCell, kRoom.x / size.x, kRoom.y / size.y});

    BuildScope building(GetWorld());
    ground->SetSprite("pipes-" + theme + "-ground/" + theme + "-ground");
    frame->SetSprite("pipes-" + theme + "/" + theme + "-frame");
    frame->GetTransform().SetSize(size * cell_ + Vec2{kFrame, kFrame} * 2);
    for (const auto& layer : {cells, pipes, water, ends, hints}) layer->DestroyChildren();
    pieces_.assign(board_.Plan().cells.size(), {});
    faces_.assign(pieces_.size(), {});
    for (int cell = 0; cell < int(pieces_.size()); ++cell) {
        AddCell(cell);
        if (board_.MayTurn(cell)) AddPiece(cell);
    }
    sources_.clear();
    guests_.clear();
    for (const Path& path : board_.Plan().paths) {
        sources_.push_back(AddEnd(path.source, "pipes/source-"));
        guests_.push_back(AddEnd(path.destination, "pipes-" + theme + "/" + theme + "-guest-"));
    }
}

void GameManager::AddCell(int cell) {
    const int columns = board_.Plan().columns;
    const std::string theme = ThemeOf(data->Mission()).name;
    const char* shade = (cell % columns + cell / columns) % 2 ? "-cell-2" : "-cell-1";
    // A little wider, so that no seam is seen.
    Picture& place =
        ui::Picture(*cells, "pipes-" + theme + "/" + theme + shade,
                    {.name = "GridCell-" + std::to_string(cell), .position = Middle(cell), .width = 1.003f * cell_});
    place.touchable = true;
    place.GetObject().Add<GridCell>().onPress = [this, cell] { OnPipeClick(cell); };
}

void GameManager::AddPiece(int cell) {
    pieces_[std::size_t(cell)] = AddPipe(*pipes, "pipes/" + NameOf(board_.SidesOf(cell)), Middle(cell), cell_);
}

GameManager::End GameManager::AddEnd(int cell, const std::string& picture) {
    const std::string name = picture + NameOf(board_.SidesOf(cell));
    End end;
    Ref<Object>& face = faces_[std::size_t(cell)];
    if (picture == "pipes/source-") {
        face = ui::Picture(*ends, name, {.name = "Source", .position = Middle(cell), .width = cell_}).GetObject();
    } else {
        end.window = AddPipe(*ends, name, Middle(cell), cell_);
        face = end.window->GetObject();
    }
    end.wheel = ui::Picture(*ends, "pipes/wheel", {.position = Middle(cell), .width = cell_}).GetObject();
    return end;
}

Vec2 GameManager::Middle(int cell) const {
    const int columns = board_.Plan().columns, rows = board_.Plan().rows;
    return Vec2{float(cell % columns) + 0.5f - float(columns) / 2, float(rows) / 2 - 0.5f - float(cell / columns)} *
           cell_;
}

/// A finger shows on the first piece after the source what a tap does. Then the child's turn comes.
Routine<> GameManager::PlayHint() {
    constexpr double kHint = 3;
    const int source = board_.Plan().paths.back().source;
    const Vec2 place = Middle(board_.Neighbour(source, board_.SidesOf(source)));
    {
        BuildScope building(GetWorld());
        ui::Picture(*hints, "pipes/turn", {.position = place, .width = cell_})
            .GetObject()
            .Add<ClipPlayer>()
            .AddState("Turn", Clip(1).Rotation("", {{0, 0}, {0.2, 0}, {0.6, -90}, {1, -90}}).Loop());
        ui::Picture(*hints, "ui/finger",
                    {.position = place + Vec2{0.1f, -0.05f} * cell_, .pivot = {0.38f, 0.94f}, .width = 160})
            .GetObject()
            .Add<ClipPlayer>()
            .AddState("Tap", Clip(1).Scale("", {{0, 1}, {0.2, 0.82f}, {0.5, 1}, {1, 1}}).Loop());
    }
    co_await Seconds(kHint);
    hints->DestroyChildren();
    co_await Until([this] { return windows->IsPlaying() && !data->home->exitPopup->IsOpen(); });
    Begin();
}

void GameManager::Begin() {
    StopRoutine(std::exchange(hint_, 0));
    hints->DestroyChildren();
    isRunning_ = true;
    timer->Run(ThemeOf(data->Mission()).seconds);
}

// Playing.

void GameManager::Pause() {
    timer->Pause();
    audio->timerCountdown->source->Pause();
}

void GameManager::Resume() {
    if (!isRunning_) return;
    timer->Resume();
    audio->timerCountdown->source->Resume();
}

void GameManager::OnPipeClick(int cell) {
    if (const auto& end = faces_[std::size_t(cell)]) return Greet(*end);
    if (hint_ && board_.MayTurn(cell)) Begin();  // who knows how needn't wait
    if (!isRunning_ || !board_.MayTurn(cell)) return;
    Pipe& pipe = *pieces_[std::size_t(cell)];
    audio->PlayRotate(pipe.IsFilled());
    pipe.Turn();
    board_.Turn(cell);
    CheckLevelComplete();
}

/// What looks out of a window can't be turned, but it likes to be touched.
void GameManager::Greet(Object& end) {
    FinishTweens(end);
    PunchScale(end, {0.12f, 0.12f}, 0.4, {.vibrations = 4});
    audio->locked->PlayOneShot();
}

void GameManager::CheckLevelComplete() {
    ShowWater();
    if (!board_.IsSolved()) return;
    isRunning_ = false;
    timer->Pause();
    audio->StopCountdown();
    data->Progress().SaveWin(data->Mission(), data->LevelNumber());
    StartRoutine(ShowWin());
}

Routine<> GameManager::ShowWin() {
    co_await Seconds(0.6);  // the water is on its way
    audio->completed->PlaySingleClip();
    co_await Seconds(1.4);
    onWon();
}

// The water.

void GameManager::ShowWater() {
    constexpr double kCell = 0.05;  // seconds from one to the next
    std::vector<int> steps(pieces_.size(), -1);
    for (const Path& path : board_.Plan().paths)
        for (const Board::Reached& wet : board_.Flow(path.source)) steps[std::size_t(wet.cell)] = wet.steps;

    int driest = int(steps.size());  // the first step that the water takes anew
    for (std::size_t i = 0; i < steps.size(); ++i)
        if (pieces_[i] && steps[i] >= 0 && !pieces_[i]->IsFilled()) driest = std::min(driest, steps[i]);
    const auto delay = [&](int step) { return step < 0 ? 0 : kCell * std::max(0, step - driest); };
    for (std::size_t i = 0; i < steps.size(); ++i)
        if (pieces_[i]) pieces_[i]->SetFilled(steps[i] >= 0, delay(steps[i]));

    for (std::size_t i = 0; i < guests_.size(); ++i) {
        const Path& path = board_.Plan().paths[i];
        const bool drinks = board_.IsConnected(path);
        End& guest = guests_[i];
        if (drinks && !guest.window->IsFilled())
            Sequence(*guest.window)
                .Wait(delay(steps[std::size_t(path.destination)]))
                .Append(Scale(*guest.window, 1.2f, 0.15))
                .Append(Scale(*guest.window, 1, 0.15));
        guest.window->SetFilled(drinks, delay(steps[std::size_t(path.destination)]));
        TurnWheel(guest, drinks);
        TurnWheel(sources_[i], board_.Flow(path.source).size() > 1);
    }
    ShowBubbles();
}

void GameManager::TurnWheel(End& end, bool turns) {
    if (end.turns == turns) return;
    end.turns = turns;
    StopTweens(*end.wheel);
    end.wheel->GetTransform().SetRotation(0);
    if (turns) Spin(*end.wheel, -360, 2).SetEase(Ease::Linear).Repeat();
}

void GameManager::ShowBubbles() {
    water->DestroyChildren();
    BuildScope building(GetWorld());
    for (const Path& path : board_.Plan().paths) {
        const std::vector<Vec2> way = WayOfWater(path);
        AddBubbles(way);
        if (!board_.IsConnected(path)) AddDrops(way.back(), way.back() - way[way.size() - 2]);
    }
}

/// They run one behind the other, from the source on and again.
void GameManager::AddBubbles(const std::vector<Vec2>& way) {
    constexpr float kCellsPerSecond = 2.5f, kCellsForOne = 1.2f;
    float length = 0;
    for (std::size_t i = 1; i < way.size(); ++i) length += Distance(way[i - 1], way[i]);
    const int count = int(length / cell_ / kCellsForOne);
    for (int i = 0; i < count; ++i) {
        Object& bubbles = ui::Picture(*water, "pipes/bubbles", {.width = 0.22f * cell_});
        const float ahead = float(i) / float(count);
        Change(bubbles, 0.f, 1.f, length / cell_ / kCellsPerSecond,
               [&bubbles, way, length, ahead](float part) {
                   bubbles.GetTransform().SetPosition(PointOn(way, length * std::fmod(part + ahead, 1.f)));
               })
            .SetEase(Ease::Linear)
            .Repeat();
    }
}

/// Water falls from an open end.
void GameManager::AddDrops(Vec2 place, Vec2 way) {
    Object& drops = water->Add("Drops");
    drops.GetTransform().SetPosition(place).SetSize(Vec2{0.2f, 0.2f} * cell_);
    Particles& particles = drops.Add<Particles>();
    particles.SetSprite("pipes/drop");
    particles.style = {.rate = 12,
                       .life = {0.35f, 0.6f},
                       .direction = std::atan2(way.y, way.x) * 57.2958f,
                       .spread = 50,
                       .speed = {0.6f * cell_, 1.2f * cell_},
                       .gravity = {0, -3 * cell_},
                       .size = {0.08f * cell_, 0.17f * cell_},
                       .sizeAtEnd = 0.4f};
}

std::vector<Vec2> GameManager::WayOfWater(const Path& path) const {
    const std::vector<int> route = board_.WayOf(path);
    std::vector<Vec2> way{Middle(path.source)};
    if (route.size() == 1) way.push_back(ExitOf(path.source, way.front()));
    for (std::size_t i = 1; i < route.size(); ++i) {
        const Vec2 here = Middle(route[i]), entry = (Middle(route[i - 1]) + here) / 2;
        AddPart(way, here, entry, i + 1 < route.size() ? (here + Middle(route[i + 1])) / 2 : ExitOf(route[i], entry));
    }
    return way;
}

/// Another open side of the last piece. A guest has none: there the way ends in the middle.
Vec2 GameManager::ExitOf(int cell, Vec2 entry) const {
    for (const int side : kSides) {
        const Vec2 exit = Middle(cell) + Towards(side) * cell_;
        if (board_.SidesOf(cell) & side && Distance(exit, entry) > 1) return exit;
    }
    return Middle(cell);
}

}  // namespace Pipes
