#include "games/coding/editor/CodeItemObj.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "games/coding/editor/CodeManager.h"
#include "games/coding/editor/PieceLook.h"
#include "ui/Buttons.h"

namespace Tinkerpaw {
using namespace engine;

void CodeItemObj::OnPress(const Touch& touch) { manager->PressItem(*this, touch); }
void CodeItemObj::OnRelease(const Touch& touch) { manager->ReleaseItem(touch); }
void CodeItemObj::OnClick(const Touch& touch) { manager->ClickItem(*this, touch); }
void CodeItemObj::OnDragBegin(const Touch& touch) { manager->DragItem(*this, touch); }
void CodeItemObj::OnDrag(const Touch& touch) { manager->CarryItem(touch); }

void CodeItemObj::SetState(ItemState state) {
    constexpr float kLarger = 1.09f, kTilt = 5;
    if (state == state_) return;
    if ((state == ItemState::Drag) != (state_ == ItemState::Drag)) {
        const bool isUp = state == ItemState::Drag;
        growth_.Stop();
        turn_.Stop();
        growth_ = Scale(*this, isUp ? kLarger : 1, 0.12);
        turn_ = Turn(*this, isUp ? kTilt : 0, 0.12);
    }
    if (state_ == ItemState::Bar) ShowInBar(*this, piece, false);
    state_ = state;
    ShowDeleteButton(state == ItemState::Selected);
}

void CodeItemObj::ShowDeleteButton(bool shown) {
    constexpr float kWidth = 68;
    if (!shown && deleteGo_) deleteGo_->Destroy();
    if (!shown) return;
    Button& button = ui::IconButton(
        *this,
        {.name = "Delete", .icon = "ui/close", .tone = ui::tone::stop, .width = kWidth, .sound = "", .onClick = [this] {
             manager->DeleteItem(*this);
         }});
    button.GetTransform().SetAnchor({1, 1}).SetPosition({2, -22});
    deleteGo_ = button.GetObject();
}

CodeItemObj& AddCodeItem(Object& parent, CodeManager& manager, const CodePiece& piece) {
    BuildScope building(parent.GetWorld());
    CodeItemObj& item = AddPieceLook(parent, piece).Add<CodeItemObj>();
    item.manager = manager;
    item.piece = piece;
    return item;
}

}  // namespace Tinkerpaw
