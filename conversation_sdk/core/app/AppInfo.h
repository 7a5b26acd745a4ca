#pragma once

namespace kivo {

/// What the app is called among all apps.
constexpr const char* kBundleId = "com.VORQ.Quillmont";

}  // namespace kivo
