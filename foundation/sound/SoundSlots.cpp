#include "foundation/sound/SoundSlots.h"

#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Speaker.h"
#include "foundation/sound/SoundCaller.h"

namespace foundation {
using namespace engine;
namespace {

SoundCaller& AddPlayer(Object& parent, const std::string& name, const std::string& group) {
    Object& slot = parent.Add(name);
    slot.Add<Speaker>().SetGroup(parent.GetWorld().System<SoundBoard>().Group(group));
    return slot.Add<SoundCaller>();
}

}  // namespace

SoundCaller& AddSoundSlot(Object& parent, const std::string& sound, const SoundSlotOptions& options) {
    BuildScope building(parent.GetWorld());
    const std::string ownName = sound.substr(sound.find('/') + 1);
    SoundCaller& slot = AddPlayer(parent, options.name.empty() ? ownName : options.name, options.group);
    slot.doSingleClip = slot.doOneShots = true;
    slot.singleClip = slot.oneShotClip = parent.GetWorld().System<Sounds>().Get(sound);
    slot.snapshotTransitionTime = options.snapshotTransitionTime;
    slot.GetObject().Get<Speaker>()->SetLoop(options.loop);
    return slot;
}

SoundCaller& AddSoundBank(Object& parent, const std::string& name, const std::vector<std::string>& sounds,
                          const std::string& group) {
    BuildScope building(parent.GetWorld());
    SoundCaller& slot = AddPlayer(parent, name, group);
    slot.doSoundBank = true;
    SoundBank bank{.bankName = name};
    for (const std::string& sound : sounds) bank.audioClips.push_back(parent.GetWorld().System<Sounds>().Get(sound));
    slot.soundbanks = {bank};
    return slot;
}

}  // namespace foundation
