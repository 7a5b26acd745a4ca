#include "foundation/events/EventData.h"

#include "foundation/log/Logger.h"

namespace foundation {
namespace {

/// Without its namespace.
std::string ShortName(const std::string& type) {
    const auto end = type.rfind("::", type.find('<'));
    return end == std::string::npos ? type : type.substr(end + 2);
}

}  // namespace

void EventData::LogMismatch(const std::string& requested) const {
    const std::string housed = type_.empty() ? "null" : ShortName(type_);
    Logger::LogError(this,
                     "Type Mismatch!\n"
                     "The object housed in this event data object is not of the type requested by Fetch():\n"
                     "Requested type (" +
                         ShortName(requested) + ") != Housed object Type (" + housed + ").");
}

}  // namespace foundation
