#include "tools/tables/Place.h"

#include "tools/pictures/ContentError.h"

namespace tools {

void Place::Fail(const std::string& what) const { throw ContentError(file, line, what); }

std::string Place::Text() const { return file.filename().string() + ":" + std::to_string(line); }

}  // namespace tools
