#include "engine/core/Component.h"

#include "engine/core/Attempt.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"

namespace engine {

Transform& Component::GetTransform() const { return object_->GetTransform(); }

World& Component::GetWorld() const { return object_->GetWorld(); }

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    GetWorld().NoteChange();
    ShowState();
}

bool Component::ActiveAndEnabled() const { return enabled_ && Alive() && object_->ActiveInScene(); }

void Component::Create() {
    if (created_ || !Alive()) return;
    created_ = true;
    if (!Attempt(object_->Name(), [this] { OnCreate(); })) Destroy();
}

void Component::ShowState() {
    const bool on = created_ && ActiveAndEnabled();
    if (on == on_ || !Alive()) return;
    on_ = on;
    if (!on) return OnDisable();
    OnEnable();
    if (!started_) GetWorld().AwaitStart(*this);
}

void Component::Destroy() {
    if (!Alive()) return;
    EndLifeAndRoutines();
    GetWorld().Doom(*this);
}

void Component::EndLifeAndRoutines() {
    GetWorld().routines.StopOf(Life());
    EndLife();
}

void Component::Bury() {
    if (on_) {
        on_ = false;
        OnDisable();
    }
    if (!created_) return;
    created_ = false;
    OnDestroy();
}

RoutineId Component::StartRoutine(Routine<> routine) {
    if (!Alive() || !object_->ActiveInScene()) {
        LogWarning("A routine can't begin on \"" + object_->Name() + "\", which is switched off.");
        return 0;
    }
    return GetWorld().routines.Start(Life(), std::move(routine));
}

void Component::StopRoutine(RoutineId id) { GetWorld().routines.Stop(id); }

void Component::StopRoutines() { GetWorld().routines.StopOf(Life()); }

}  // namespace engine
