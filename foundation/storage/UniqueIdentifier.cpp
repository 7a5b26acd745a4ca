#include "foundation/storage/UniqueIdentifier.h"

#include <fstream>

#include "foundation/helpers/Extensions.h"

namespace foundation {

std::string UniqueIdentifier::ID() {
    std::string machine;
    std::getline(std::ifstream("/etc/machine-id"), machine);
    return machine.empty() ? "" : Extensions::GenerateHMACSHA256("quillmont", machine);
}

}  // namespace foundation
