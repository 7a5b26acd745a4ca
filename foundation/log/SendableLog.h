#pragma once

#include <string>
#include <vector>

namespace foundation {

/// The device, as a support team wants to see it.
struct DeviceInfo {
    std::string device_os, device_os_version, device_model, app_version;

    static DeviceInfo OfThisDevice();
};

struct LogInfo {
    std::vector<std::string> tags;  // "name=value"
    std::string log;
};

/// Log lines on their way to the backend, and whose they are.
struct SendableLog {
    std::string distinct_id, signature;
    DeviceInfo device_info;
    std::vector<LogInfo> logs_info;  // the oldest first

    std::string ToJson() const;
};

}  // namespace foundation
