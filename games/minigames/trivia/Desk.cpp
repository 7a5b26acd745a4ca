#include "games/minigames/trivia/Desk.h"

#include "engine/core/Object.h"

namespace minigames::Trivia {

void Desk::Restart(int questions) {
    Press(false);
    for (int i = 0; i < int(lamps.size()); ++i) {
        lamps[std::size_t(i)]->GetObject().SetActive(i < questions);
        SetLamp(i, "off");
    }
}

void Desk::SetLamp(int question, const std::string& state) {
    lamps[std::size_t(question)]->SetSprite(atlas + "/lamp-" + state);
}

}  // namespace minigames::Trivia
