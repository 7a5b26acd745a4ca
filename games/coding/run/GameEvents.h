#pragma once

#include "engine/core/Signal.h"

namespace Tinkerpaw {

/// What happens in the coding game, for all who want to know: the sounds, the tutorials, the tooltips.
struct GameEvents {
    using Event = engine::Signal<>;

    Event OnWin, OnWinMonkey, OnWinCrab;  // the first one comes with each of the others
    Event OnCodeFail;
    Event OnBananaReach;
    Event OnMonkeyZap, OnCrabZap, OnDumpsterZap;
    Event OnMonkeyMove, OnDumpsterMove;  // a step begins
    Event OnDumpsterClick;
    Event OnStartPanelClose, OnUIOkClick, OnNextClick;
    Event OnRunCodeClick, OnStopClick, OnRestartClick;

    // Raised by the editor.
    Event OnCommandMenuClick, OnCommandMenuCloseClick;
    Event OnCommandClick, OnCommandPlacement, OnCommandDelete, OnLineDelete;
    Event OnTipClick, OnMonkeyTipClick, OnCrabTipClick;  // the first one comes with each of the others

    GameEvents() {
        for (Event* event : {&OnWinMonkey, &OnWinCrab}) event->Add([this] { OnWin.Raise(); });
        for (Event* event : {&OnMonkeyTipClick, &OnCrabTipClick}) event->Add([this] { OnTipClick.Raise(); });
    }
    GameEvents(const GameEvents&) = delete;
    GameEvents& operator=(const GameEvents&) = delete;
};

}  // namespace Tinkerpaw
