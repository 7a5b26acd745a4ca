#pragma once

#include "backend/records/OrganisationLayer.h"
#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace engine {
class Object;
}

namespace accounts {

/// A class of a school, or a group of classes. A tap opens it.
class OrganisationLayerInfoBlock final : public engine::Component {
public:
    engine::Signal<const backend::OrganisationLayer&> OnNextClick;
    backend::OrganisationLayer blockLayers;

private:
    void OnCreate() override;
};

OrganisationLayerInfoBlock& AddLayerBlock(engine::Object& parent, const backend::OrganisationLayer& layer, int place);

}  // namespace accounts
