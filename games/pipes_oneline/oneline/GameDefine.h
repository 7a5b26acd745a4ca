#pragma once

#include "engine/core/Component.h"
#include "shell/screens/DailyGame.h"

namespace shell {
class MiniGameBackToMainScript;
}

namespace OneLine {

/// The root of the game: takes the day's level from the playground's door, and tells it how the game ended.
class GameDefine final : public engine::Component, public shell::IPlaygroundDaily {
public:
    static constexpr char kTypeName[] = "OneLine::GameDefine";
    static constexpr char GameType[] = "OneLine";

    engine::Ref<shell::MiniGameBackToMainScript> home;

    engine::Signal<> OnHintCountChange;

    /// Hints that the child still owns. Nothing adds any; less than none isn't taken.
    int HintCount() const;
    void SetHintCount(int count);

    void CompleteGame() { Close(true); }
    void ExitGame() { Close(false); }

private:
    void OnCreate() override;
    void OnStart() override;
    void Close(bool passed);

    bool closed_ = false;
};

}  // namespace OneLine
