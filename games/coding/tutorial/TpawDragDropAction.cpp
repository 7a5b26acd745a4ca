#include "games/coding/tutorial/TpawDragDropAction.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "ui/Draggable.h"
#include "ui/Finger.h"
#include "ui/SoundEffects.h"

namespace Tinkerpaw {
using namespace engine;

void TpawDragDropAction::Setup() {
    for (std::size_t i = 0; i < dragDropPair.size(); ++i) MakeDraggable(i);
    PointAfter(dragDropPair.size() - 1);
}

void TpawDragDropAction::MakeDraggable(std::size_t index) {
    Object& piece = *dragDropPair[index].piece;
    dragDropPair[index].start = piece.GetTransform().Position();
    piece.Add<ui::Draggable>([this, index, &piece](ui::Draggable& finger) {
        finger.followsTaps = true;
        finger.mayBeLifted = [this, index] { return !dragDropPair[index].isInPlace; };
        finger.onLift = [this, &piece] {
            StopTweens(piece);
            piece.MoveToFront();
            hand->SetActive(false);
        };
        finger.onMove = [&piece](Vec2 place) { piece.GetTransform().SetPosition(place); };
        finger.onDrop = [this, index] { Drop(index); };
    });
}

void TpawDragDropAction::Drop(std::size_t index) {
    Pair& pair = dragDropPair[index];
    const Vec2 place = pair.place->GetTransform().Position();
    pair.isInPlace = (pair.piece->GetTransform().Position() - place).Length() <= kDropCorrectionRadius;
    Move(*pair.piece, pair.isInPlace ? place : pair.start, kDropCorrectionTime);
    if (pair.isInPlace) GetWorld().System<ui::SoundEffects>().Play("coding/command-place");
    if (std::ranges::all_of(dragDropPair, &Pair::isInPlace)) {
        hand->SetActive(false);  // another finger may have left it there
        return ConfirmAction();
    }
    PointAfter(pair.isInPlace ? index : index + dragDropPair.size() - 1);
}

void TpawDragDropAction::PointAfter(std::size_t index) {
    const Pair* next = nullptr;
    do next = &dragDropPair[++index % dragDropPair.size()];
    while (next->isInPlace);
    ui::DragAgain(*hand, next->start, next->place->GetTransform().Position());
}

}  // namespace Tinkerpaw
