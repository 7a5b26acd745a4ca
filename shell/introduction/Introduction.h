#pragma once

namespace engine {
class Object;
}
namespace ui {
class WhatsInItPopUpScript;
}

namespace shell {

/// Tells parents and children in four pages what the app has in it. Closed at first.
ui::WhatsInItPopUpScript& AddIntroduction(engine::Object& page);

}  // namespace shell
