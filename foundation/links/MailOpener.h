#pragma once

#include <filesystem>

namespace engine {
class World;
}

namespace foundation {

/// Where the letters are while the family's server on this machine takes the place of the post; else empty:
/// world.System<LetterFolder>().
struct LetterFolder {
    explicit LetterFolder(engine::World&) {}
    std::filesystem::path path;
};

class MailOpener final {
public:
    /// What a parent needs to read what we have sent: the newest letter, or the page that it leads to, and where there
    /// are no letters on this machine its mail program. Where there is none, a log line says so.
    static void OpenMail();
    /// The same, unless the backend would rather have parents do it themselves.
    static void OpenMailIfWanted();
};

}  // namespace foundation
