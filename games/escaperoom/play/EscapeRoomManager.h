#pragma once

#include <functional>
#include <memory>
#include <string>

#include "backend/records/EscapeRoomInfo.h"
#include "engine/core/Component.h"
#include "engine/core/Random.h"
#include "games/escaperoom/story/Playthrough.h"

namespace engine {
class Group;
class Label;
class Scene;
}  // namespace engine
namespace shell {
class MiniGameBackToMainScript;
}

namespace EscapeRoom {

class AdventureSoundManager;
class ItemBar;
class Talk;
class WallView;

/// Conducts an adventure: from what is said at its beginning to the stars at its end.
class EscapeRoomManager final : public engine::Component {
public:
    std::string adventure;  // its file
    engine::Ref<WallView> wall;
    engine::Ref<ItemBar> items;
    engine::Ref<Talk> talk;
    engine::Ref<AdventureSoundManager> music;
    engine::Ref<shell::MiniGameBackToMainScript> home;
    engine::Ref<engine::Group> page;
    engine::Ref<engine::Object> left, right, back, hint;
    engine::Ref<engine::Object> speech;
    engine::Ref<engine::Object> ending;  // a picture of how it ends, where the last wall doesn't show that
    engine::Ref<engine::Label> timer, words;
    std::function<void(int stars)> onSolved;  // shows them

    int seconds = 0;  // of playing, without what is said at the beginning

    void Turn(int step);
    void Back();
    /// First a whisper, then more, at last the whole answer.
    void Hint();
    /// Away from here. A solved adventure stays solved.
    void Leave();

    static int StarsFor(int seconds, const backend::EscapeRoomInfo& adventure);

private:
    void OnStart() override;
    bool Load();
    void FollowStory();
    void FollowFingers();
    void Begin();
    /// Whether something happens, or is said, when it is touched.
    bool Answers(int thing) const;
    void Touch(int thing);
    void Hold(int thing);
    void Use(int item, engine::Vec2 point);
    void Settle();
    void ShowItems();
    void ShowWall();
    void AnswerFor(int thing, bool isOfUse);
    /// False when there is no such text.
    bool Say(const std::string& key);
    bool Describe(int thing);
    void Finish();
    engine::Routine<> CountTime();
    engine::Routine<> RemindOfHint();
    engine::Routine<> ShowWallLater();
    engine::Routine<> End();
    void Play(const std::string& sound);

    std::unique_ptr<Playthrough> play_;
    engine::Random random_;
    engine::RoutineId reminder_, silence_;
    int hintedStep_ = 0, hints_ = 0;
    int lastChanged_ = -1;
    int stars_ = 0;  // set as soon as it is solved
    bool left_ = false;
};

void BuildLamp(engine::Scene& scene);
void BuildWhale(engine::Scene& scene);

}  // namespace EscapeRoom
