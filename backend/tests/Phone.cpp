#include "backend/tests/Phone.h"

#include "backend/account/AccountManager.h"
#include "backend/progress/OfflineAccount.h"
#include "backend/progress/StatIDs.h"
#include "homeserver/tests/ServerLog.h"

namespace backend {

Phone::Phone(const std::filesystem::path& folder, const std::string& server)
    : played_({.width = 64, .height = 64, .data = folder}) {
    engine::World& world = played_.app.world;
    RequestCaller::Make(world, NetworkAPI::On(server));
    world.Persistent().Add("Account").Add<AccountManager>();
}

void Phone::Await(const std::function<void(Done)>& begin) {
    bool isDone = false;
    begin([&] { isDone = true; });
    WaitUntil([&] { return isDone; });
}

bool Phone::Start() {
    Await([](const Done& done) { AccountManager::Instance()->InitialSetup(done); });
    return bool(AccountManager::Instance()->Parent());
}

void Phone::Register(const std::string& mail, homeserver::ServerLog& log) {
    RequestCaller& caller = *RequestCaller::Instance();
    Await([&](const Done& done) {
        caller.RequestRegisterUser(mail, "Blue&whale", "p", "False", "true", "", [=](auto) { done(); });
    });
    Await([&](const Done& done) { caller.RequestLoginViaCode(mail, log.LastCode(), [=](auto&) { done(); }); });
    SignIn();
}

void Phone::SignIn() {
    Await([](const Done& done) {
        RequestCaller::Instance()->RequestParentProfile(
            [=](const auto& parent) { AccountManager::Instance()->LoadAccount(parent, done); });
    });
    played_.app.preferences.Flush();
}

void Phone::Choose(const std::string& name) {
    RequestCaller& caller = *RequestCaller::Instance();
    std::shared_ptr<ChildProfile> child;
    caller.RequestChildrenProfiles([&](const auto& children) {
        for (const auto& each : children)
            if (each->name == name) caller.RequestChildProfile(each->uuid, [&](auto& whole) { child = whole; });
    });
    WaitUntil([&] { return child != nullptr; });
    Take(child);
}

void Phone::ChooseGuest() {
    auto& device = played_.app.world.System<OfflineAccount>();
    device.Load();
    Take(device.Profile);
}

void Phone::Take(const std::shared_ptr<ChildProfile>& child) {
    PlayerDataController& player = Player();
    player.InitializeItemBank(child);
    player.items.AddItemListener(Item::Type::xp, [child](Item& item) { child->UpdateXP(item.GetValue()); });
    player.items.AddItemListener(Item::Type::trophies, [child](Item& item) { child->gems += item.GetValue(); });
    player.InitializePlayerData();
    OpenFirstLessons(player.stats);
}

void Phone::PlayLesson(int subject, int course, int lesson) {
    CountLesson(Player().stats, subject, course, lesson);
    TellOfLesson(subject, course, lesson, -1);
}

void Phone::PlayChallenge(int subject, int course, int stars) {
    CountChallenge(Player().stats, subject, course, stars);
    TellOfLesson(subject, course, RequirementManager::LESSON_LIMIT, stars);
}

void Phone::TellOfLesson(int subject, int course, int lesson, int stars) {
    Child().AddPassedLesson(subject - 1, course - 1, lesson - 1, stars);
    ++untold_;
    RequestCaller::Instance()->RequestCompleteLesson(Child().uuid, subject - 1, course - 1, lesson - 1, stars, "", "",
                                                     [this](bool) { --untold_; });
}

void Phone::WinDailyGame() {
    DailyManager& daily = Player().daily;
    if (!daily.StreakKeptToday()) daily.CompleteDailyGameQuest();
}

void Phone::FinishRequests() {
    WaitUntil([this] { return untold_ == 0 && !Player().sender.IsSending(); });
}

void Phone::WaitUntil(const std::function<bool()>& condition) {
    if (!played_.WaitUntil(condition)) throw std::runtime_error("the condition never came true");
}

void OpenFirstLessons(StatsManager& stats) {
    for (int subject = 1; subject <= RequirementManager::SUBJECT_LIMIT; ++subject)
        stats.RaiseFlag(StatIDs::LessonComplete(subject, 1, 0));
}

void CountLesson(StatsManager& stats, int subject, int course, int lesson) {
    stats.RaiseFlag(StatIDs::LessonComplete(subject, course, lesson));
    stats.Increment(StatIDs::LessonsCount);
}

void CountChallenge(StatsManager& stats, int subject, int course, int stars) {
    const std::string challenge = StatIDs::ChallengeComplete(subject, course);
    if (stats.GetValueFor(challenge) == 0) stats.Increment(StatIDs::CoursesCount);
    stats.RaiseFlag(StatIDs::CourseComplete(subject, course));
    stats.Set(challenge, stars);
}

}  // namespace backend
