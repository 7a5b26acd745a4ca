#pragma once

#include "engine/core/Component.h"
#include "shell/screens/DailyGame.h"

namespace shell {
class MiniGameBackToMainScript;
}

namespace pipes_oneline {

/// The root of a puzzle: it presents itself to the playground's door, and tells it how the game ended.
class DailyPuzzle : public engine::Component, public shell::IPlaygroundDaily {
public:
    engine::Ref<shell::MiniGameBackToMainScript> home;

    /// The level that is played is won. Only the day's own passes the day.
    void NoteWin();
    void CompleteGame() { Close(isPassed_); }
    void ExitGame() { Close(false); }

protected:
    explicit DailyPuzzle(std::string gameType) : gameType_(std::move(gameType)) {}
    void OnCreate() override;
    void OnStart() override;
    virtual bool IsOfTheDay() const = 0;

private:
    void Close(bool passed);

    const std::string gameType_;
    bool isPassed_ = false, closed_ = false;
};

}  // namespace pipes_oneline
