#include "games/escaperoom/play/EscapeRoomManager.h"

#include <algorithm>
#include <stdexcept>

#include "avatar/talks/ConvoManager.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Moves.h"
#include "engine/show/Group.h"
#include "engine/show/Picture.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/log/Logger.h"
#include "games/escaperoom/play/AdventureHintManager.h"
#include "games/escaperoom/play/AdventureSoundManager.h"
#include "games/escaperoom/play/EscapeCanvas.h"
#include "games/escaperoom/play/Inventory.h"
#include "games/escaperoom/play/RoomPictures.h"
#include "games/escaperoom/play/Speech.h"
#include "shell/lessons/MiniGameBackToMainScript.h"
#include "shell/screens/AdventureSelection.h"
#include "ui/Language.h"
#include "ui/SoundEffects.h"

namespace EscapeRoom {
using namespace engine;
namespace {

constexpr int kWrongAnswers = 4;
constexpr double kAdmire = 3;  // seconds for what has just been achieved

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
    canvas->HideWays();
    StartRoutine(BeginWhenLoaded());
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

Routine<> EscapeRoomManager::BeginWhenLoaded() {
    co_await ShowWallLater(CameraMove::None);
    soundManager->Begin();
    if (auto* host = GetWorld().Find<shell::AdventureHost>(true)) host->AdventureLoaded(*this);
    BeginTalk("Opening", play_->GetAdventure().opening, [this] {
        StartRoutine(CountTime());
        hints->EnterAdventure(*play_);
    });
}

void EscapeRoomManager::FollowStory() {
    play_->onChange.Add(*this, [this](int thing, const std::string& state) {
        const Interactable& it = play_->GetAdventure().things[thing];
        if (it.wall == Adventure::kBag) {
            if (state == "used") inventory->RemoveItem(thing);
            return;
        }
        drawer->Change(*play_, thing, state);
        if (it.wall == play_->WallSeen()) changed_.push_back({thing, state});
    });
    play_->onCalculate.Add(*this, [this](int thing) { drawer->ShowNumber(*play_, thing); });
    play_->onTake.Add(*this, [this](int item) {
        inventory->AddItem(item, play_->GetAdventure().things[item].name, drawer->Find(touched_));
        Play("take");
        foundation::AppEventSystem::Invoke(foundation::EventID::Games::AdventureItemGet);
    });
    play_->onSound.Add(*this, [this](const std::string& sound) {
        hasSound_ = true;
        GetWorld().System<ui::SoundEffects>().Play(sound);
    });
    play_->onSee.Add(*this, [this] {
        if (play_->IsClose()) {
            hasSound_ = true;
            Play("closer");
        }
        StartRoutine(ShowWallLater(move_));
    });
    play_->onFinish.Add(*this, &EscapeRoomManager::EndingMessage);
}

void EscapeRoomManager::FollowFingers() {
    drawer->answers = [this](int thing) { return Answers(thing); };
    drawer->beginHold = [this](int thing) { return BeginHold(thing); };
    drawer->onTouch = [this](int thing) { Touch(thing); };
    drawer->onHold = [this](int thing) { Hold(thing); };
    drawer->onDrop = [this](int thing, Vec2 point) { PutOnto(thing, point); };
    inventory->onShowcase = [this](int item) { Showcase(item); };
    inventory->onLift = [this] {
        canvas->StopShowcase();
        hints->RestartTimer();
        Play("lift");
    };
    inventory->onDrop = [this](int item, Vec2 point) { Use(item, point); };
    home->OnMiniGameReturnToMain.Add(*this, &EscapeRoomManager::EndAdventure);
}

/// The first who speaks stands at the left, all others opposite. At the end that place is for the badge.
void EscapeRoomManager::BeginTalk(const char* part, const std::vector<std::string>& speakers,
                                  std::function<void()> then) {
    const auto convo = std::make_shared<avatar::Convo>();
    const auto first = std::ranges::find_if(speakers, [](const std::string& who) { return who != "nobody"; });
    for (std::size_t i = 0; i < speakers.size(); ++i) {
        const std::string& who = speakers[i];
        convo->messages.push_back({.messageKey = play_->GetAdventure().name + "." + part + "." + std::to_string(i + 1),
                                   .rightSide = !stars_ && who != "nobody" && who != *first,
                                   .buddySprite = who == "nobody" ? "" : "escaperoom/" + who});
    }
    talk->Init(convo, std::move(then), {.right = stars_ ? badge : Template{}});
}

Routine<> EscapeRoomManager::CountTime() {
    while (!play_->Finished()) {
        co_await RealSeconds(1);
        canvas->UpdateTimer(++seconds);
    }
}

// What a child does.

bool EscapeRoomManager::Answers(int thing) const {
    const Adventure& story = play_->GetAdventure();
    const auto isMeant = [thing](const Rule& rule) {
        return rule.cause != Rule::Cause::ByItself && rule.conditions[0].thing == thing;
    };
    if (std::ranges::any_of(story.rules, isMeant)) return true;
    const Interactable& it = story.things[thing];
    const std::string key = story.name + ".Look." + it.name;
    const ui::Language& language = GetWorld().System<ui::Language>();
    return std::ranges::any_of(it.states, [&](const State& state) {
        return state.place.width < State::kWide && (language.Find(key) || language.Find(key + "." + state.name));
    });
}

bool EscapeRoomManager::BeginHold(int thing) {
    const bool canBeHeld = std::ranges::any_of(play_->GetAdventure().rules, [&](const Rule& rule) {
        return rule.cause == Rule::Cause::Hold && rule.conditions[0].thing == thing && play_->Holds(rule.conditions);
    });
    if (canBeHeld && !play_->Finished()) Play("crank");
    return canBeHeld;
}

void EscapeRoomManager::Touch(int thing) {
    touched_ = thing;
    changed_.clear();
    hasSound_ = thing == play_->Door();
    if (hasSound_) Play("door");
    AnswerFor(thing, play_->Touch(thing));
}

void EscapeRoomManager::Hold(int thing) {
    changed_.clear();
    hasSound_ = false;
    if (!play_->Hold(thing)) return Touch(thing);
    AnswerFor(thing, true);
}

void EscapeRoomManager::AnswerFor(int thing, bool isOfUse) {
    hints->RestartTimer();
    drawer->ShowChosen(play_->Chosen());
    soundManager->PlayLoopingSounds(*play_);
    if (page->interactive) StartRoutine(ShowWays());
    if (!hasSound_) Play(isOfUse ? "touch" : "surprise");
    if (!isOfUse) drawer->ShakeHead(thing);
    // At the end, what it has moved counts more than what was touched.
    const bool isTold = play_->Finished() && DescribeChanged();
    if (!isTold && !Describe(thing)) DescribeChanged();
}

void EscapeRoomManager::Use(int item, Vec2 point) {
    const std::vector<int> under = drawer->At(point);
    if (under.empty()) return;
    changed_.clear();
    hasSound_ = false;
    for (const int thing : under) {
        touched_ = thing;
        if (!play_->Use(item, thing)) continue;
        AnswerFor(thing, true);
        drawer->Rejoice(thing);
        return Play("use");
    }
    hints->RestartTimer();
    Play("shakes-its-head");
    drawer->ShakeHead(under.front());
    speech->Say("Adventure.Wrong." + std::to_string(random_.Whole(1, kWrongAnswers + 1)));
}

void EscapeRoomManager::PutOnto(int thing, Vec2 point) {
    changed_.clear();
    hasSound_ = false;
    for (const int other : drawer->At(point)) {
        if (!play_->PutOnto(thing, other)) continue;
        return AnswerFor(thing, true);
    }
    drawer->Change(*play_, thing, play_->StateOf(thing));  // back to its place
}

/// Of several states that follow each other, the first is told.
bool EscapeRoomManager::Describe(int thing) {
    const auto change = std::ranges::find(changed_, thing, &Change::thing);
    return Describe(change == changed_.end() ? Change{thing, play_->StateOf(thing)} : *change);
}

bool EscapeRoomManager::Describe(const Change& change) {
    const Adventure& story = play_->GetAdventure();
    const std::string key = story.name + ".Look." + story.things[change.thing].name;
    return speech->Say(key + "." + change.state) || speech->Say(key);
}

bool EscapeRoomManager::DescribeChanged() {
    return std::ranges::any_of(changed_, [this](const Change& change) { return Describe(change); });
}

void EscapeRoomManager::Showcase(int item) {
    hints->RestartTimer();
    const std::string& name = play_->GetAdventure().things[item].name;
    canvas->ShowcaseItem(name);
    speech->Say(play_->GetAdventure().name + ".Item." + name);
    Play("show-item");
}

// From wall to wall.

void EscapeRoomManager::Turn(int step) {
    Settle();
    move_ = step > 0 ? CameraMove::Right : CameraMove::Left;
    if (play_->Turn(step)) Play("other-wall");
    move_ = CameraMove::Closer;
}

void EscapeRoomManager::Back() {
    Settle();
    if (play_->Back()) Play("back");
}

void EscapeRoomManager::GoThroughDoor() {
    if (const int door = play_->Door(); door >= 0) Touch(door);
}

/// Whoever goes on has seen and read enough here.
void EscapeRoomManager::Settle() {
    drawer->Settle();
    speech->Quiet();
    canvas->StopShowcase();
}

/// What has just changed is seen before the way leads on.
Routine<> EscapeRoomManager::ShowWallLater(CameraMove move) {
    page->interactive = false;
    pictures->Use(play_->GetAdventure(), play_->WallSeen(), play_->WallOfRoom());
    const std::string before = drawer->WallSeen();
    co_await Until([this] { return pictures->AreLoaded() && !drawer->IsChanging(); });
    const bool comesBack = move == CameraMove::Closer && play_->GetAdventure().FindWall(before)->room == 0;
    drawer->DrawWall(*play_, comesBack ? CameraMove::Away : move, touched_);
    canvas->HideWays();
    soundManager->PlayLoopingSounds(*play_);
    co_await ShowWays();
    hints->RestartTimer();
    page->interactive = true;
}

Routine<> EscapeRoomManager::ShowWays() {
    co_await Until([this] { return !drawer->IsChanging(); });
    if (play_->Finished()) co_return;
    const int door = play_->Door();
    canvas->FaceNewWall(*play_, door < 0 ? nullptr : drawer->Find(door));
}

void EscapeRoomManager::Play(const std::string& sound) {
    GetWorld().System<ui::SoundEffects>().Play("adventures/" + sound);
}

// The end.

/// The stars stand from here on, however long the ending is read, and whenever somebody leaves it.
void EscapeRoomManager::EndingMessage() {
    auto* host = GetWorld().Find<shell::AdventureHost>(true);
    backend::EscapeRoomInfo info = host ? host->GetCurrentAdventureInfo() : backend::EscapeRoomInfo{};
    info.finishTime = seconds;
    stars_ = StarsFor(seconds, info);
    if (host) host->SetCurrentAdventureInfo(info, stars_);
    hints->EndAdventure();
    canvas->HideWays();
    soundManager->EndMessageSounds();
    StartRoutine(End());
}

/// First everybody has a word, then the picture tells the rest.
Routine<> EscapeRoomManager::End() {
    if (!endPicture.empty()) pictures->Add(AtlasOf(endPicture));
    co_await Seconds(kAdmire);
    speech->Quiet();
    Play("badge");
    talk->SetEarlyEndOfConvoAction([this] { soundManager->EndChord(); });
    BeginTalk("Ending", play_->GetAdventure().ending, [this] { StartRoutine(ShowEnding()); });
}

Routine<> EscapeRoomManager::ShowEnding() {
    constexpr double kFade = 0.8;
    if (!endPicture.empty()) {
        co_await Until([this] { return pictures->AreLoaded(); });
        ending->SetActive(true);
        ending->Get<Picture>()->SetSprite(endPicture).SetAlpha(0);
        Fade(*ending->Get<Picture>(), 1, kFade);
        co_await Seconds(kAdmire);
    }
    onSolved(stars_);
}

void EscapeRoomManager::EndAdventure() {
    auto* host = GetWorld().Find<shell::AdventureHost>(true);
    if (left_ || !host) return;
    left_ = true;
    stars_ ? host->FinishCurrentAdventure() : host->QuitCurrentAdventure();
}

}  // namespace EscapeRoom
