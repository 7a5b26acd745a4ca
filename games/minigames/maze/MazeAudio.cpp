#include "games/minigames/maze/MazeAudio.h"

#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "foundation/sound/MusicLayer.h"
#include "foundation/sound/SoundCaller.h"
#include "foundation/sound/SoundSlots.h"

namespace minigames::Maze {
using namespace engine;
using foundation::AddSoundSlot;
namespace {

constexpr int kLayers = 6;

void AddMusic(Scene& scene) {
    std::vector<foundation::MusicPart> parts;
    for (int i = 1; i <= kLayers; ++i) {
        const std::string name = "flight-" + std::to_string(i);
        parts.push_back({"maze/" + name, i == 1 ? "music" : name});
    }
    foundation::AddLayeredMusic(scene.Add("MusicClock"), 120, parts);
}

}  // namespace

void MazeAudio::ChangeMusicWithQuestion(int number) {
    if (number < 1 || number > kLayers) return;
    GetWorld().System<SoundBoard>().ShowSnapshot("Flight " + std::to_string(number), 0.6);
}

MazeAudio& AddSounds(Scene& scene) {
    AddMusic(scene);
    Object& sounds = scene.Add("Sounds");
    MazeAudio& audio = sounds.Add<MazeAudio>();
    audio.alarm = AddSoundSlot(sounds, "maze/alarm");
    audio.clickTurn = AddSoundSlot(sounds, "maze/click-turn");
    audio.spaceshipFullTurn = AddSoundSlot(sounds, "maze/full-turn");
    audio.speedUp = AddSoundSlot(sounds, "maze/speed-up");
    audio.smallTurn = AddSoundSlot(sounds, "maze/small-turn");
    audio.answerClick = AddSoundSlot(sounds, "maze/answer-click");
    audio.speechBubbleClick = AddSoundSlot(sounds, "maze/bubble-click");
    return audio;
}

}  // namespace minigames::Maze
