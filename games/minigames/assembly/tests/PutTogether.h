#pragma once

#include "games/minigames/assembly/DnD_GameManager.h"
#include "games/minigames/common/tests/Fingers.h"

namespace minigames::DragAndDrop {

/// Moves the first piece onto the tray, and each other one to a little beside its place there.
inline void PutTogether(foundation::PlayedApp& played, int columns) {
    const auto& game = *played.app.world.Find<DnD_GameManager>();
    const Jigsaw& pieces = game.Pieces();
    const engine::Vec2 first{-600, 100}, size = pieces.PieceSize();
    for (int piece = 0; piece < pieces.Count(); ++piece) {
        played.WaitUntil([&] { return game.MayLift(); });
        const engine::Vec2 place{size.x * float(piece % columns) + 25, -size.y * float(piece / columns) - 20};
        DragBy(played, "Piece" + std::to_string(piece + 1), first + place - pieces.PlaceOf(piece));
    }
    played.WaitUntil([&] { return pieces.IsComplete(); });
}

}  // namespace minigames::DragAndDrop
