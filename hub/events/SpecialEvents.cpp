#include "hub/events/SpecialEvents.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/log/Logger.h"
#include "foundation/settings/GlobalSettings.h"

namespace hub {
using namespace engine;
using foundation::GlobalSettings, foundation::Extensions::SelfInvoke;

void SpecialEventMultiListener::OnCreate() {
    if (GlobalSettings::Current().SettingsAcquired) return CheckForEachEvent();
    foundation::Extensions::WaitUntilPredicate(
        *this, [] { return GlobalSettings::Current().SettingsAcquired; }, [this] { CheckForEachEvent(); });
}

void SpecialEventMultiListener::CheckForEachEvent() const {
    for (const auto& [name, action] : EventsByName)
        if (GlobalSettings::Current().IsEventRunning(name)) return SelfInvoke(action);
    SelfInvoke(onNoEventPresent);
}

void EnableOnSpecialEvent(Object& object, const std::string& eventName) {
    object.Add<SpecialEventMultiListener>([&](SpecialEventMultiListener& listener) {
        listener.EventsByName = {{eventName, {}}};
        listener.onNoEventPresent = [&object] { object.SetActive(false); };
    });
}

void SetImageOnMultiEvent(Picture& image, const ByEvent<std::string>& spritesByEvent) {
    image.GetObject().Add<SpecialEventMultiListener>([&](SpecialEventMultiListener& listener) {
        for (const auto& [name, sprite] : spritesByEvent)
            listener.EventsByName.push_back({name, [&image, picture = sprite] { image.SetSprite(picture); }});
    });
}

void InstantiateOnMultiEvent(Object& parent, const ByEvent<Template>& objectsByEvent, const Template& defaultObject) {
    parent.Add<SpecialEventMultiListener>([&](SpecialEventMultiListener& listener) {
        const auto instantiate = [&parent](const Template& make) { return [&parent, make] { Copy(make, parent); }; };
        for (const auto& [name, object] : objectsByEvent) listener.EventsByName.push_back({name, instantiate(object)});
        listener.onNoEventPresent = instantiate(defaultObject);
    });
}

void RightVendorListener::OnCreate() {
    const std::string& vendor = GlobalSettings::Current().Vendor;
    foundation::Logger::Log(this, GetObject().Name() + " VENDOR LISTENER: VENDOR = " + vendor);
    SelfInvoke(vendor == vendorName ? OnRightVendor : OnWrongVendor);
}

}  // namespace hub
