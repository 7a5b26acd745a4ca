#pragma once

#include <string>
#include <vector>

#include "conversation_sdk/core/telemetry/Activity.h"

namespace kivo {

/// Spans as a collector takes them: an ExportTraceServiceRequest of OTLP, in protobuf.
std::string WriteOtlp(const std::string& serviceName, const std::string& instanceId,
                      const std::vector<Activity::Record>& activities);

}  // namespace kivo
