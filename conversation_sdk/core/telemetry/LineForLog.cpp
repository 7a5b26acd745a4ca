#include "conversation_sdk/core/telemetry/LineForLog.h"

#include "engine/data/Json.h"

namespace kivo {
namespace {

std::string Type(const std::optional<engine::Json>& line) {
    if (!line || !line->is_object()) return "";
    const auto type = line->find("type");
    return type != line->end() && type->is_string() ? type->get<std::string>() : "";
}

}  // namespace

std::string Outline(const std::string& type, std::size_t length) {
    return (type.empty() ? "unknown" : type) + ", " + std::to_string(length) + " bytes";
}

std::string Outline(std::string_view line) { return Outline(Type(engine::ParseJson(line)), line.size()); }

std::string LineForLog(std::string_view line) {
    const std::string type = Type(engine::ParseJson(line));
    const bool isShown = !type.empty() && type != "audio" && type != "image";
    return isShown ? std::string(line) : Outline(type, line.size());
}

}  // namespace kivo
