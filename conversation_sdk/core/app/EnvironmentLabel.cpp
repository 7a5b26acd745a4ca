#include "conversation_sdk/core/app/EnvironmentLabel.h"

#include "conversation_sdk/core/settings/Deployment.h"
#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "engine/core/World.h"
#include "engine/show/Canvas.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "ui/Labels.h"

namespace kivo {
namespace {

engine::Ref<engine::Object> canvas;
engine::Ref<engine::Label> label;

const char* FindName(const std::string& host) {
    if (host.find(kDevelopmentMarker) != host.npos) return "DEV";
    return host.find(kStagingMarker) != host.npos ? "STAGING" : nullptr;
}

void Build(engine::World& world) {
    engine::BuildScope building(world);
    engine::Object& root = world.Persistent().Add("EnvironmentLabelCanvas");
    auto& layer = root.Add<engine::Canvas>();
    layer.reference = engine::Canvas::kLandscape;
    layer.turns = true;
    layer.order = 32767;  // in front of everything
    engine::Object& badge = root.Add("EnvironmentLabel");
    badge.GetTransform().SetAnchor({0, 0}).SetPivot({0, 0}).SetPosition({10, 5}).SetSize({280, 40});
    engine::Object& background = badge.Add("Background");
    background.GetTransform().Stretch();
    auto& look = background.Add<engine::Picture>();
    look.SetColor(engine::Color{0, 0, 0, 0.8f});
    look.touchable = false;
    engine::Label& text =
        ui::Text(badge, {.size = 24, .color = engine::Color{1, 0, 0, 1}, .align = engine::TextAlign::Center});
    text.GetTransform().Stretch();
    text.touchable = false;
    canvas = root;
    label = text;
}

}  // namespace

void EnvironmentLabel::SetEnvironmentLabel(const std::string& host) {
    KivoLog::Log("Setting environment label: " + host);
    const char* const name = FindName(host);
    if (!name && canvas) canvas->Destroy();
    if (!name) return;
    if (!canvas) Build(engine::World::Current());
    label->SetText(std::string("Environment: ") + name);
}

}  // namespace kivo
