#pragma once

namespace engine {
class Scene;
}

namespace accounts {

/// "ParentLogin": the older login and registration, without the flow. An address is confirmed by a link in a mail.
void BuildParentLoginScene(engine::Scene& scene);

}  // namespace accounts
