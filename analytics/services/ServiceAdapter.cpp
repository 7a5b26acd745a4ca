#include "analytics/services/ServiceAdapter.h"

#include <algorithm>

#include "foundation/consent/UserConsent.h"

namespace analytics {

bool ServiceAdapter::MayTellWho() { return foundation::UserConsent::DataCollection.Granted(); }

std::string ServiceAdapter::FixName(std::string name) {
    std::ranges::transform(name, name.begin(),
                           [](unsigned char letter) { return letter == ' ' ? '_' : char(std::tolower(letter)); });
    return name;
}

}  // namespace analytics
