#include "accounts/onboarding/DemonstrationPanel.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/Extensions.h"
#include "shell/video/BaseVideoPlayer.h"
#include "ui/BackKey.h"
#include "ui/Corners.h"
#include "ui/Gauges.h"
#include "ui/Look.h"

namespace accounts {
using namespace engine;

void DemonstrationPanel::OnCreate() {
    backButton->onClick.Add(*this, &DemonstrationPanel::Deactivate);
    player->OnVideoEnd.Bind(*this, &DemonstrationPanel::Deactivate);
}

void DemonstrationPanel::Activate() {
    GetObject().SetActive(true);
    GetObject().MoveToFront();
    backButton->SetInteractable(true);
    player->Play();
}

void DemonstrationPanel::Deactivate() {
    constexpr double kDelay = 0.45;  // the second half of a double click would press the page's way back
    if (!backButton->Interactable()) return;
    backButton->SetInteractable(false);
    foundation::Extensions::Delay(*this, kDelay, [this] {
        player->Stop();
        GetObject().SetActive(false);
    });
}

DemonstrationPanel& AddDemonstration(Object& page) {
    const BuildScope building(page.GetWorld());
    Object& object = page.Add("Demonstration");
    object.GetTransform().Stretch();
    object.Add<Picture>().SetColor(ui::color::dusk);
    ui::Waiting(object);
    auto& film = object.Add<shell::VideoStreamer>();
    film.player = shell::AddVideo(object);
    auto& panel = object.Add<DemonstrationPanel>();
    panel.player = film;
    panel.backButton = ui::CornerButton(object, ui::Corner::TopStart, {.name = "CloseFilm", .icon = "ui/close"});
    panel.backButton->GetObject().Add<ui::BackKey>();
    object.SetActive(false);
    return panel;
}

}  // namespace accounts
