#include "accounts/flow/PageFrame.h"
#include "accounts/onboarding/Pages.h"
#include "ui/Labels.h"

namespace accounts {

FlowPage& MakeIntroductionPage(engine::Object& parent) {
    auto [page, card] = MakePage(
        parent, {.name = "Introduction", .title = "Introduction.Title", .pose = ui::Pose::Cheer, .back = "ui/globe"});
    ui::Text(card, {.text = "Introduction.Text", .align = engine::TextAlign::Center});
    AddNext(page, card);
    return page;
}

}  // namespace accounts
