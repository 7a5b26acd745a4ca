#pragma once

#include "engine/core/Object.h"
#include "games/blocknumber/board/Block.h"

namespace blocknumber {

/// Writes a block's number on its face: 12, a fraction, or a fraction with its whole part. `parent` stands on the
/// middle of the cell. Returns what holds the number, for UpdateDisplayedNumber.
engine::Object& AddNumberDisplay(engine::Object& parent, const Block& block);
/// After a plain number has changed.
void UpdateDisplayedNumber(engine::Object& display, const Block& block);

}  // namespace blocknumber
