#pragma once

#include <functional>
#include <future>
#include <string_view>

#include "homeserver/talk/Ear.h"
#include "homeserver/talk/OggReader.h"

namespace homeserver::talk {

/// Listens to one thing that a child says. It begins to recognise at each little pause, so that all is understood
/// already when only silence follows. The sound is gone with the listener.
class Listener final {
public:
    using Understand = std::function<Heard(const Sound&)>;

    /// `understand` is called on a thread of its own, until the destructor has returned.
    explicit Listener(Understand understand);

    void Hear(std::string_view pages);
    /// When the child has finished.
    Heard Finish();

private:
    Understand understand_;
    OggReader reader_;
    Sound sound_;
    std::size_t guessedUntil_ = 0;  // how much of the sound the guess is about
    std::future<Heard> guess_;
};

}  // namespace homeserver::talk
