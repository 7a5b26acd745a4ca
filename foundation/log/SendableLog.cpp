#include "foundation/log/SendableLog.h"

#include <sys/utsname.h>

#include <fstream>

#include "engine/data/Json.h"
#include "foundation/helpers/AppVersion.h"

namespace foundation {
namespace {

std::string FirstLine(const char* path) {
    std::string line;
    std::getline(std::ifstream(path), line);
    return line;
}

}  // namespace

DeviceInfo DeviceInfo::OfThisDevice() {
    utsname system{};
    uname(&system);
    return {system.sysname, std::string(system.sysname) + " " + system.release + " " + system.version,
            FirstLine("/sys/devices/virtual/dmi/id/product_name"), AppVersion()};
}

std::string SendableLog::ToJson() const {
    using engine::Json;
    Json lines = Json::array();
    for (const LogInfo& info : logs_info) lines.push_back({{"tags", info.tags}, {"log", info.log}});
    const Json record{{"distinct_id", distinct_id},
                      {"signature", signature},
                      {"device_info",
                       {{"device_os", device_info.device_os},
                        {"device_os_version", device_info.device_os_version},
                        {"device_model", device_info.device_model},
                        {"app_version", device_info.app_version}}},
                      {"logs_info", lines}};
    return record.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}  // namespace foundation
