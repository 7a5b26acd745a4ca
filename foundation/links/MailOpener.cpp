#include "foundation/links/MailOpener.h"

#include "engine/app/Links.h"
#include "engine/core/World.h"

namespace foundation {

void MailOpener::OpenMail() { engine::World::Current().System<engine::Links>().Open("mailto:"); }

}  // namespace foundation
