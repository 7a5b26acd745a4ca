#include "foundation/consent/UserConsent.h"

#include "engine/core/World.h"
#include "engine/data/Preferences.h"

namespace foundation {
namespace {

engine::Preferences& Store() { return engine::World::Current().System<engine::Preferences>(); }

}  // namespace

void ConsentProperty::SetConsent(bool consent) const { Store().SetInt(prefsKey_, consent); }
void ConsentProperty::Clear() const { Store().Delete(prefsKey_); }
bool ConsentProperty::Asked() const { return Store().Has(prefsKey_); }
bool ConsentProperty::Granted() const { return Store().GetInt(prefsKey_) == 1; }

void UserConsent::Reset() {
    DataCollection.Clear();
    UseVoiceRecording.Clear();
}

}  // namespace foundation
