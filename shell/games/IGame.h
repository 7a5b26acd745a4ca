#pragma once

#include <string>

#include "engine/core/Signal.h"

namespace shell {

/// What a game tells whoever runs it. Activities are the levels of a lesson, each with an id.
class IGame {
public:
    virtual ~IGame() = default;

    engine::Signal<> OnGameStart;  // it is ready to be seen
    engine::Signal<const std::string&> OnActivityStart;
    engine::Signal<bool, const std::string&> OnActivityEnd;  // whether it was passed, and its id
    engine::Signal<> OnGameClose;                            // it is over and wants to be closed
};

}  // namespace shell
