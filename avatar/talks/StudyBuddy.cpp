#include "avatar/talks/StudyBuddy.h"

#include "avatar/talks/Talks.h"
#include "backend/records/ChildProfile.h"
#include "engine/core/World.h"

namespace avatar {

bool StudyBuddy::ShowMessage(const std::shared_ptr<backend::ChildProfile>& child, const std::string& message,
                             std::function<void()> onEnd, bool addCancelButton) {
    const auto convo = GetWorld().System<Talks>().Find(message, child ? child->guideId : "");
    if (!convo) return false;
    talk->addCancelButton = addCancelButton;
    talk->Init(convo, std::move(onEnd));
    return true;
}

void BuildStudyBuddy(engine::Scene& scene) {
    ConvoManager& talk = AddConvoManager(scene);
    talk.GetObject().Add<StudyBuddy>().talk = talk;
}

}  // namespace avatar
