#pragma once

#include "games/coding/program/CodePiece.h"

namespace Tinkerpaw {

inline CodePiece Piece(const std::string& name) { return CodePiece::Find(name).value(); }

}  // namespace Tinkerpaw
