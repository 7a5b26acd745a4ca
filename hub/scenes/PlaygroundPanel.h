#pragma once

namespace engine {
class Object;
}

namespace hub {

class PlayGroundDailyStatusScript;
class StreakPanelScript;

/// What the playground has on the screen: a button that tells of today's puzzle, and one for the days in a row.
struct PlaygroundPanel {
    engine::Object* object;
    PlayGroundDailyStatusScript* status;
    StreakPanelScript* streak;
};
PlaygroundPanel AddPlaygroundPanel(engine::Object& page);

}  // namespace hub
