#include "ui/scenery/BuddyPreview.h"

#include "engine/core/Object.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"

namespace ui {
using namespace engine;
namespace {

constexpr float kWidestText = 1100;
constexpr Vec2 kNoChange{1, 1};

}  // namespace

void BuddyPreview::OnCreate() {
    if (baseBubbleSize == Vec2{})
        baseBubbleSize = textBox->GetTransform().Size() - messageText->GetTransform().Bounds().Size();
}

void BuddyPreview::SetText(const std::string& text) {
    if (messageText->Text() == text) return;
    messageText->SetText(text);
    const Vec2 size = messageText->PreferredSize(kWidestText);
    messageText->GetTransform().SetSize(size);
    textBox->GetTransform().SetSize(baseBubbleSize + size);
}

void BuddyPreview::SetCircle(Vec2 position, Vec2 size) {
    if (position != kNoChange) circle->GetTransform().SetPosition(position);
    if (size != kNoChange) circle->GetTransform().SetSize(size);
}

void BuddyPreview::SetBuddySprite(const std::string& picture) { buddy->SetSprite(picture); }

void BuddyPreview::Flip() {
    for (const auto& thing : thingsToFlip) {
        Transform& place = thing->GetTransform();
        place.SetScale(place.Scale() * Vec2{-1, 1});
    }
}

}  // namespace ui
