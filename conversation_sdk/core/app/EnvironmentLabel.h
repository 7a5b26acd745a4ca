#pragma once

#include <string>

namespace kivo {

/// A badge in the corner of the screen, for those who test with a service that isn't the real one.
struct EnvironmentLabel final {
    /// Shows, changes or removes it, as the service's address wants it.
    static void SetEnvironmentLabel(const std::string& host);
};

}  // namespace kivo
