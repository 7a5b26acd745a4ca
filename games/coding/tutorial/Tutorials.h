#pragma once

namespace engine {
class Object;
}

namespace Tinkerpaw {

class CodeManager;
class TinkerpawDataHolder;

/// What shows the child how to play: the first minute, the first menu, the first program that is longer than the
/// screen, and new kinds of commands. `area` lies in front of the game.
void AddTutorials(engine::Object& area, TinkerpawDataHolder& holder, CodeManager& codeManager);

}  // namespace Tinkerpaw
