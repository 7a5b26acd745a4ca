#include "games/escaperoom/play/EscapeRoomManager.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/motion/Moves.h"
#include "engine/show/Group.h"
#include "engine/show/Label.h"
#include "foundation/log/Logger.h"
#include "games/escaperoom/play/AdventureSoundManager.h"
#include "games/escaperoom/play/ItemBar.h"
#include "games/escaperoom/play/Talk.h"
#include "games/escaperoom/play/WallView.h"
#include "shell/lessons/MiniGameBackToMainScript.h"
#include "shell/screens/AdventureSelection.h"
#include "ui/Labels.h"
#include "ui/SoundEffects.h"

namespace EscapeRoom {
using namespace engine;
namespace {

constexpr double kSilence = 20, kSpeech = 6;  // seconds
constexpr int kHints = 3, kWrongAnswers = 4;

std::string TwoDigits(int number) { return (number > 9 ? "" : "0") + std::to_string(number); }

bool IsTouched(const Adventure& adventure, int thing) {
    return std::ranges::any_of(adventure.rules, [thing](const Rule& rule) {
        return rule.cause != Rule::Cause::ByItself && rule.conditions[0].thing == thing;
    });
}

}  // namespace

int EscapeRoomManager::StarsFor(int seconds, const backend::EscapeRoomInfo& adventure) {
    return seconds < adventure.room_star_3 ? 3 : seconds < adventure.room_star_2 ? 2 : 1;
}

void EscapeRoomManager::OnStart() {
    // Whoever has opened it sees that it doesn't get ready.
    if (!Load()) return;
    FollowStory();
    FollowFingers();
    home->Show();
    music->Begin();
    ShowWall();
    ShowItems();
    if (auto* host = GetWorld().Find<shell::AdventureHost>(true)) host->AdventureLoaded(*this);
    talk->Begin(play_->GetAdventure().name + ".Opening", play_->GetAdventure().opening, [this] { Begin(); });
}

bool EscapeRoomManager::Load() {
    const auto path = GetWorld().System<Folders>().content / "escaperoom" / (adventure + ".txt");
    try {
        play_ = std::make_unique<Playthrough>(ReadAdventure(GetWorld().System<Files>().Read(path).value_or("")));
        return true;
    } catch (const std::invalid_argument& mistake) {
        foundation::Logger::LogError("EscapeRoom", adventure + " can't be read: " + mistake.what());
        return false;
    }
}

void EscapeRoomManager::FollowStory() {
    play_->onChange.Add(*this, [this](int thing, const std::string& state) {
        const std::string& place = play_->GetAdventure().things[thing].wall;
        if (place == Adventure::kBag) return ShowItems();
        wall->Change(*play_, thing, state);
        if (place == play_->WallSeen()) lastChanged_ = thing;
    });
    play_->onTake.Add(*this, [this](int) { Play("take"); });
    play_->onSee.Add(*this, [this] { StartRoutine(ShowWallLater()); });
    play_->onFinish.Add(*this, &EscapeRoomManager::Finish);
}

void EscapeRoomManager::FollowFingers() {
    wall->answers = [this](int thing) { return Answers(thing); };
    wall->onTouch = [this](int thing) { Touch(thing); };
    wall->onHold = [this](int thing) { Hold(thing); };
    items->onTouch = [this](int item) {
        Say(play_->GetAdventure().name + ".Item." + play_->GetAdventure().things[item].name);
        Play("show-item");
    };
    items->onDrop = [this](int item, Vec2 point) { Use(item, point); };
    home->OnMiniGameReturnToMain.Add(*this, &EscapeRoomManager::Leave);
}

bool EscapeRoomManager::Answers(int thing) const {
    if (IsTouched(play_->GetAdventure(), thing)) return true;
    const Thing& it = play_->GetAdventure().things[thing];
    const std::string key = play_->GetAdventure().name + ".Look." + it.name;
    const ui::Language& language = GetWorld().System<ui::Language>();
    return std::ranges::any_of(it.states, [&](const State& state) {
        constexpr float kWide = 1000;  // what goes round everything isn't meant by a touch
        return state.place.width < kWide && (language.Find(key) || language.Find(key + "." + state.name));
    });
}

void EscapeRoomManager::Begin() {
    StartRoutine(CountTime());
    reminder_ = StartRoutine(RemindOfHint());
}

Routine<> EscapeRoomManager::CountTime() {
    while (!play_->Finished()) {
        co_await RealSeconds(1);
        ++seconds;
        timer->SetText(TwoDigits(seconds / 60) + ":" + TwoDigits(seconds % 60));
    }
}

/// After a long silence the bulb says that it knows something.
Routine<> EscapeRoomManager::RemindOfHint() {
    while (true) {
        co_await Seconds(kSilence);
        Play("hint-ready");
        Scale(*hint, 1.15f, 0.4).Swing(4);
    }
}

void EscapeRoomManager::Touch(int thing) {
    lastChanged_ = -1;
    AnswerFor(thing, play_->Touch(thing));
}

void EscapeRoomManager::Hold(int thing) {
    lastChanged_ = -1;
    if (play_->Hold(thing))
        AnswerFor(thing, true);
    else
        Touch(thing);
}

void EscapeRoomManager::AnswerFor(int thing, bool isOfUse) {
    StopRoutine(reminder_);
    if (!play_->Finished()) reminder_ = StartRoutine(RemindOfHint());
    const std::string& name = play_->GetAdventure().things[thing].name;
    if (isOfUse && name.starts_with("tooth-"))
        GetWorld().System<ui::SoundEffects>().Play("whale/" + name);
    else
        Play(isOfUse ? "touch" : "surprise");
    if (!isOfUse) wall->ShakeHead(thing);
    if (!Describe(thing) && lastChanged_ >= 0) Describe(lastChanged_);
}

void EscapeRoomManager::Use(int item, Vec2 point) {
    const std::vector<int> under = wall->At(point);
    if (under.empty()) return;
    lastChanged_ = -1;
    for (const int thing : under) {
        if (!play_->Use(item, thing)) continue;
        AnswerFor(thing, true);
        return Play("use");
    }
    Play("shakes-its-head");
    wall->ShakeHead(under.front());
    Say("Adventure.Wrong." + std::to_string(random_.Whole(1, kWrongAnswers + 1)));
}

void EscapeRoomManager::Turn(int step) {
    Settle();
    if (play_->Turn(step)) Play("other-wall");
}

/// Whoever goes on has seen and read enough here.
void EscapeRoomManager::Settle() {
    wall->Settle();
    speech->SetActive(false);
}

void EscapeRoomManager::Back() {
    Settle();
    if (play_->Back()) Play("back");
}

/// What has just changed is seen before the way leads on.
Routine<> EscapeRoomManager::ShowWallLater() {
    page->interactive = false;
    while (wall->IsChanging()) co_await NextFrame();
    page->interactive = true;
    ShowWall();
}

void EscapeRoomManager::ShowWall() {
    wall->Show(*play_);
    music->Join(play_->WallSeen());
    left->SetActive(play_->CanTurn(-1));
    right->SetActive(play_->CanTurn(1));
    back->SetActive(play_->IsClose());
}

void EscapeRoomManager::ShowItems() {
    std::vector<ItemBar::Item> carried;
    for (const int item : play_->Carried()) carried.push_back({item, play_->GetAdventure().things[item].name});
    items->Show(carried);
}

void EscapeRoomManager::Hint() {
    const int step = play_->NextStep();
    if (step == 0) return;
    hints_ = step == hintedStep_ ? std::min(hints_ + 1, kHints) : 1;
    hintedStep_ = step;
    Play("hint");
    Say(play_->GetAdventure().name + ".Hint." + std::to_string(step) + "." + std::to_string(hints_));
}

bool EscapeRoomManager::Describe(int thing) {
    const std::string key = play_->GetAdventure().name + ".Look." + play_->GetAdventure().things[thing].name;
    return Say(key + "." + play_->StateOf(thing)) || Say(key);
}

bool EscapeRoomManager::Say(const std::string& key) {
    if (!GetWorld().System<ui::Language>().Find(key)) return false;
    StopRoutine(silence_);
    ui::SetText(*words, key);
    speech->SetActive(true);
    silence_ = StartRoutine([this]() -> Routine<> {
        co_await Seconds(kSpeech);
        speech->SetActive(false);
    });
    return true;
}

/// The stars stand from here on, however long the ending is read.
void EscapeRoomManager::Finish() {
    const auto* host = GetWorld().Find<shell::AdventureHost>(true);
    stars_ = StarsFor(seconds, host ? host->GetCurrentAdventureInfo() : backend::EscapeRoomInfo{});
    music->End();
    StartRoutine(End());
}

Routine<> EscapeRoomManager::End() {
    constexpr double kAdmire = 3;
    co_await Seconds(kAdmire);
    speech->SetActive(false);
    if (ending) {
        ending->SetActive(true);
        co_await Seconds(kAdmire);
    }
    Play("badge");
    talk->Begin(play_->GetAdventure().name + ".Ending", play_->GetAdventure().ending, [this] { onSolved(stars_); });
}

void EscapeRoomManager::Leave() {
    auto* host = GetWorld().Find<shell::AdventureHost>(true);
    if (left_ || !host) return;
    left_ = true;
    if (stars_ == 0) return host->QuitCurrentAdventure();
    backend::EscapeRoomInfo info = host->GetCurrentAdventureInfo();
    info.finishTime = seconds;
    host->FinishCurrentAdventure(info, stars_);
}

void EscapeRoomManager::Play(const std::string& sound) {
    GetWorld().System<ui::SoundEffects>().Play("adventures/" + sound);
}

}  // namespace EscapeRoom
