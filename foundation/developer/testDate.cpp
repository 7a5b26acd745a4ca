#include "foundation/developer/testDate.h"

#include "engine/widgets/TextField.h"
#include "foundation/log/Logger.h"

namespace foundation {

void testDate::OnSetDate() {
    const std::string zero = month->Text().size() == 1 ? "0" : "";
    Logger::Log(this, year->Text() + "-" + zero + month->Text() + "-" + day->Text());
}

}  // namespace foundation
