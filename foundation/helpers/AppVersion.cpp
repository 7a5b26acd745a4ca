#include "foundation/helpers/AppVersion.h"

namespace foundation {

std::string AppVersion() { return QUILLMONT_VERSION; }

}  // namespace foundation
