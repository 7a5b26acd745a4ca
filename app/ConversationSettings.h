#pragma once

#include <string>

namespace engine {
class App;
}

namespace app {

/// Lets the conversation SDK know the family server: writes its address, and what it knows the app by, into the user's
/// KivoSDKSettings.json. What else that says stays.
void PointConversationTo(engine::App& app, const std::string& familyServer);

}  // namespace app
