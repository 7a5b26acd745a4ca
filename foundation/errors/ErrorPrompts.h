#pragma once

namespace engine {
class Object;
}

namespace foundation {

/// The popups for a lost connection, a server in trouble, an app that is too old and a full disk, on a page that lies
/// over all others.
void MakeErrorPrompts(engine::Object& page);

}  // namespace foundation
