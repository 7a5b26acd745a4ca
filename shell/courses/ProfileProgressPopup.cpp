#include "shell/courses/ProfileProgressPopup.h"

#include "backend/records/ChildProfile.h"
#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/widgets/Button.h"
#include "ui/Corners.h"
#include "ui/Counter.h"
#include "ui/Gauges.h"
#include "ui/Labels.h"
#include "ui/LanguageText.h"
#include "ui/Panels.h"

namespace shell {
using namespace engine;
namespace {

constexpr char kLevelKey[] = "PlayerProfilePanel.LevelNumber";

}  // namespace

void ProfileProgressPopup::UpdateInfo(const backend::ChildProfile& child) {
    exp->Set(child.exp);
    gems->Set(child.gems);
    SetLevel(child.level, child.GetPercentToNextLevel());
}

void ProfileProgressPopup::OnDisable() {
    closing_.Stop();
    if (levelCard) levelCard->SetActive(false);
}

void ProfileProgressPopup::SetLevel(int level, float reached) {
    level_ = level;
    const std::string text = GetWorld().System<ui::Language>().TextOf(kLevelKey);
    levelText->GetObject().Get<ui::LanguageText>()->SetTextRaw(
        ui::ReplaceNotation(text, "number", std::to_string(level)));
    percentText->SetText(std::to_string(int(reached * 100)) + "%");
    expSlider->Set(reached);
}

void ProfileProgressPopup::ShowGain(const backend::ChildProfile& child, const Object& from) {
    if (child.exp > exp->Number()) {
        ShowLevel();
        StartRoutine(FillBar(child.level, child.GetPercentToNextLevel()));
    }
    ui::CountUp(*exp, from, child.exp);
    ui::CountUp(*gems, from, child.gems);
}

Routine<> ProfileProgressPopup::FillBar(int level, float reached) {
    co_await Seconds(0.8);  // until the first stars arrive
    if (level > level_) {
        SetLevel(level_, 1);
        co_await Seconds(0.5);
    }
    SetLevel(level, reached);
}

void ProfileProgressPopup::ShowLevel() {
    closing_.Stop();
    if (!levelCard->ActiveSelf()) levelCard->GetTransform().SetScale(0);
    levelCard->SetActive(true);
    closing_ = Sequence(*levelCard)
                   .Append(Scale(*levelCard, 1, 0.3).SetEase(Ease::OutBack))
                   .Wait(3.5)
                   .Append(Scale(*levelCard, 0, 0.2).SetEase(Ease::InBack))
                   .Call([this] { levelCard->SetActive(false); });
}

ProfileProgressPopup& AddScore(Object& page) {
    BuildScope building(page.GetWorld());
    Row& bar = ui::CounterBar(page);
    ProfileProgressPopup& score = bar.GetObject().Add<ProfileProgressPopup>();
    score.exp = ui::AddCounter(bar, {.name = "Experience"});
    score.gems = ui::AddCounter(bar, {.name = "Gems", .picture = "ui/gem"});
    Object& stars = *score.exp;
    stars.Get<ui::Slab>()->touchable = true;
    stars.Add<Button>().onClick.Bind(score, &ProfileProgressPopup::ShowLevel);

    Column& card = ui::Card(page, "Level", 480);
    card.margins = {40, 44, 40, 30};
    card.spacing = 22;
    card.GetTransform().SetPivot({1, 1}).SetScale(0);
    ui::PlaceInCorner(card, ui::Corner::TopEnd, {52, 200});
    score.levelCard = card.GetObject();
    score.levelText = ui::Text(card, {.font = ui::FontType::Bold, .align = TextAlign::Center, .wrap = false});
    score.expSlider = ui::Progress(card, 380);
    score.percentText = ui::Text(card, {.size = ui::size::small, .align = TextAlign::Center, .wrap = false});
    card.GetObject().SetActive(false);
    return score;
}

}  // namespace shell
