#include "accounts/feedback/KidFeedbackBox.h"

#include "backend/records/ChildProfile.h"
#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "engine/widgets/Button.h"
#include "ui/Picture.h"
#include "ui/movements/AnimatedButton.h"
#include "ui/movements/BreathAnimation.h"

namespace accounts {
using namespace engine;

void KidFeedbackBox::OnCreate() {
    boxButton->onClick.Add(*this, [this] {
        GetWorld().System<Preferences>().SetText(preference_, "true");
        ShowPressed(true);
    });
}

void KidFeedbackBox::SetUpBox(const backend::ChildProfile& child) {
    preference_ = child.uuid + "_boxPressed";
    ShowPressed(GetWorld().System<Preferences>().GetText(preference_) == "true");
}

void KidFeedbackBox::ShowPressed(bool pressed) {
    glowBackground->SetActive(!pressed);
    auto& breath = *GetObject().Get<ui::BreathAnimation>();
    pressed ? breath.StopBreathing() : breath.StartBreathing();
}

KidFeedbackBox& AddFeedbackBox(Object& parent) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add("FeedbackBox");
    object.GetTransform().SetSize({220, 220});
    KidFeedbackBox& box = object.Add<KidFeedbackBox>();
    box.glowBackground = ui::Picture(object, "ui/glow", {.name = "Glow", .width = 380}).GetObject();
    ui::Picture(object, "feedback/box", {.width = 220}).touchable = true;
    box.boxButton = object.Add<Button>();
    object.Add<ui::BreathAnimation>();
    object.Add<ui::AnimatedButton>();
    return box;
}

}  // namespace accounts
