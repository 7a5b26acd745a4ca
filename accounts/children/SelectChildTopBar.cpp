#include "accounts/children/SelectChildTopBar.h"

#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "ui/Buttons.h"
#include "ui/Corners.h"
#include "ui/Labels.h"
#include "ui/LanguageText.h"

namespace accounts {
using namespace engine;

void SelectChildTopBar::OnCreate() {
    settingButton->onClick.Add(*this, [this] { OnSettingClick.Raise(); });
    goBackButton->onClick.Add(*this, [this] { OnGoBackClick.Raise(); });
}

void SelectChildTopBar::SetState(State state) {
    currentState_ = state;
    goBackButton->GetObject().SetActive(state == State::SchoolStudents);
    const bool named = state == State::SchoolClasses && !ClassName.empty();
    headerText->GetObject().Get<ui::LanguageText>()->DynamicAssign = named;
    if (named)
        headerText->SetText(ClassName);
    else
        ui::SetText(*headerText, "GroupLogin.KidsScreen.Title");
}

SelectChildTopBar& AddSelectChildTopBar(Object& page) {
    BuildScope building(page.GetWorld());
    Object& object = page.Add("TopBar");
    object.GetTransform().Stretch();
    SelectChildTopBar& bar = object.Add<SelectChildTopBar>();
    Label& header = ui::Title(object, "GroupLogin.KidsScreen.Title");
    TextStyle style = header.Style();
    style.size = 104;
    header.SetStyle(style);
    header.GetTransform().SetAnchors({0, 1}, {1, 1}).SetPosition({0, -128}).SetSize({-560, 140});
    bar.headerText = header;
    bar.settingButton = ui::CornerButton(object, ui::Corner::TopEnd, {.name = "Settings", .icon = "ui/gear"});
    bar.goBackButton =
        ui::CornerButton(object, ui::Corner::TopStart, {.name = "Back", .icon = "ui/back", .sound = "ui/back"});
    return bar;
}

}  // namespace accounts
