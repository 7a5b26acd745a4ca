#include "games/tilematch/lives/LivesIndicator.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/widgets/Button.h"
#include "games/tilematch/lives/LivesManager.h"
#include "games/tilematch/save/SaveController.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/Popup.h"

namespace tilematch {
using namespace engine;

void LivesIndicator::Redraw() {
    const LivesManager lives(GetWorld().System<SaveController>());
    const bool isFree = lives.InfiniteLeft().count() > 0;
    livesCount->Set(lives.Lives());
    livesCount->label->GetObject().SetActive(!isFree);
    infinityImage->SetActive(isFree);
    addButton->SetActive(!lives.IsMaxLives());
    if (lives.IsMaxLives() && !isFree) return ui::SetText(*durationText, "TileMatch.HeartsFull");
    durationText->SetText(LivesManager::FormatTimespan(isFree ? lives.InfiniteLeft() : lives.UntilNextLife()));
}

Routine<> LivesIndicator::CountDown() {
    for (;;) {
        Redraw();
        co_await RealSeconds(0.25);
    }
}

LivesIndicator& AddLivesIndicator(Object& parent) {
    BuildScope building(parent.GetWorld());
    ui::Counter& counter = ui::AddCounter(parent, {.name = "Lives", .picture = "ui/heart"});
    counter.sign->Get<Picture>()->SetColor(ui::color::berry);
    Object& pill = counter.GetObject();
    Graphic& face = *pill.Get<Graphic>();
    face.touchable = true;
    pill.Get<Row>()->spacing = 16;
    LivesIndicator& indicator = pill.Add<LivesIndicator>();
    indicator.livesCount = counter;
    indicator.infinityImage = ui::Picture(pill, "map/infinity").GetObject();
    indicator.durationText = ui::Text(pill, {.name = "Duration", .size = ui::size::small, .wrap = false});
    indicator.addButton = ui::Picture(pill, "ui/plus", {.box = {44, 44}, .color = ui::color::grape}).GetObject();
    pill.Add<Button>().onClick.Bind(indicator, [&indicator] {
        if (indicator.addButton->ActiveSelf()) indicator.addLivesPanel->Open();
    });
    return indicator;
}

}  // namespace tilematch
