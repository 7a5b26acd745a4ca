#include "analytics/services/EventFile.h"

#include <stdexcept>

namespace analytics {

EventFile::Lines EventFile::Open(const std::filesystem::path& file) {
    auto lines = std::make_shared<std::ofstream>(file);
    if (!*lines) throw std::runtime_error("Events can't be written into " + file.string() + ".");
    return lines;
}

void EventFile::Call(const std::string& act, const std::string& name, const engine::Json& details) {
    *lines_ << service_ << ": " << act;
    if (!name.empty()) *lines_ << " \"" << name << '"';
    if (!details.is_null()) *lines_ << ' ' << engine::WriteJson(details);
    *lines_ << std::endl;
}

}  // namespace analytics
