#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "backend/progress/PlayerDataController.h"
#include "backend/requests/RequestCaller.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "engine/web/WebClient.h"

namespace backend {

/// One of a family's phones and the app on it, without a window: from the app's start to its end. The next one with the
/// same folder is the same phone.
class Phone final {
public:
    using Done = std::function<void()>;

    Phone(const std::filesystem::path& folder, const std::string& server);
    ~Phone();

    /// Begins something and waits until it calls back.
    void Await(const std::function<void(Done)>& begin);

    /// False when this phone doesn't know the parent yet.
    bool Start();
    /// A parent who has just logged in.
    void SignIn();
    /// Takes one of the children, with all that it has achieved on any phone.
    void Choose(const std::string& name);

    /// Subject, course and lesson count from 1.
    void PlayLesson(int subject, int course, int lesson);
    void PlayChallenge(int subject, int course, int stars);
    void WinDailyGame();

    PlayerDataController& Player() { return world_.System<PlayerDataController>(); }
    ChildProfile& Child() { return *Player().Child(); }

    /// Until the server has answered all that it is told.
    void FinishRequests();

private:
    void FramesUntil(const std::function<bool()>& condition);
    void TellOfLesson(int subject, int course, int lesson, int stars);

    engine::Files files_;
    engine::Folders folders_;
    engine::Preferences preferences_;
    engine::WebClient web_;
    engine::World world_;
    int untold_ = 0;  // finished lessons that the server doesn't know yet
};

// What the app counts.

void OpenFirstLessons(StatsManager& stats);
void CountLesson(StatsManager& stats, int subject, int course, int lesson);
void CountChallenge(StatsManager& stats, int subject, int course, int stars);

}  // namespace backend
