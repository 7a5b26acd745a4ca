#include "backend/account/AutologinRouter.h"

namespace backend {

bool AutologinRouter::Init() {
    if (!Active || LastRoute.empty()) return false;
    const Destination destination = DecipherRoute(LastRoute);
    if (destination == Destination::None) return false;
    OnAutologinEnterDestination.Raise(LastPlayer, destination);
    return true;
}

void AutologinRouter::OnDestroy() {
    Active = false;
    LastRoute.clear();
}

}  // namespace backend
