#pragma once

#include <string>

namespace Tinkerpaw {

struct LevelData;

/// Where the child writes the program. A component of the scene implements it; the host finds it there and speaks with
/// it only through this:
///
///     class CodeManager final : public engine::Component, public ProgramEditor { … };
///
/// The other way round, the editor finds the TinkerpawDataHolder, starts a run with its RunCode() and ends it with
/// StopCode(), and listens to
///   - holder.Game().compiler: onLineExtractEvent (a line begins to run), onErrorEvent (a line is wrong),
///     onCompilingEvent and onCompleteEvent (a run begins, and has reached its end),
///   - holder.Game().events: what else happens, and what the editor itself raises, such as OnCommandPlacement, so that
///     it is heard.
/// Lines are counted from 0 everywhere but on the screen.
class ProgramEditor {
public:
    virtual ~ProgramEditor() = default;

    /// A level begins: no line has a piece, the bar holds the pieces of `level.bar`, and `level.startCode` comes into
    /// the lines. The level stays as it is until the next one is shown.
    virtual void ShowLevel(const LevelData& level) = 0;
    /// The same level once more: the lines are empty but for the start code. One that is still being placed is stopped
    /// first.
    virtual void Restart() = 0;
    /// The program as it stands now: ProgramText of the lines.
    virtual std::string CodeOut() const = 0;
};

}  // namespace Tinkerpaw
