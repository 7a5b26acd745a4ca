#pragma once

namespace engine {
class Object;
}

namespace shell {

/// The app's LocalizationResolver, with the backend as the source of its tables.
engine::Object& MakeLocalizer(engine::Object& parent);

}  // namespace shell
