#include "accounts/profile/ChildProfilePanel.h"

#include "accounts/profile/ProfileCards.h"
#include "backend/account/AccountManager.h"
#include "backend/records/ChildProfile.h"
#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/screens/ScreenSwapper.h"
#include "foundation/sound/LobbySoundsController.h"
#include "foundation/sound/SoundCaller.h"
#include "foundation/sound/SoundSlots.h"
#include "shell/screens/AvatarView.h"
#include "ui/Buttons.h"
#include "ui/Corners.h"
#include "ui/Labels.h"
#include "ui/Page.h"
#include "ui/Picture.h"

namespace accounts {
using namespace engine;
using foundation::ScreenSwapper;
namespace {

constexpr int kStickers = 3;

bool HasAccount() {
    const auto* accounts = backend::AccountManager::Instance();
    return accounts && accounts->Parent();
}

void AddChild(Object& middle, ChildProfilePanel& panel) {
    ui::Picture(middle, "ui/foot-shadow", {.position = {-590, -330}, .width = 640});
    ui::Picture(middle, "children/podium", {.position = {-590, -290}, .pivot = {0.5f, 0.6f}});
    Object& floor = middle.Add("Floor");
    floor.GetTransform().SetPosition({-590, -296});
    panel.avatar = &middle.GetWorld().System<shell::AvatarViews>().Add(floor, 640);

    Object& plate = middle.Add("NamePlate");
    plate.GetTransform().SetPosition({-590, -415}).SetSize({480, 150});
    plate.Add<ui::Slab>().SetLook({.top = ui::color::paper,
                                   .low = ui::color::paper,
                                   .edge = Color::Hex(0xe88aac),
                                   .lip = 10,
                                   .radius = 60,
                                   .shadow = 0.22f});
    Label& name = ui::Text(plate, {.name = "Name",
                                   .size = 78,
                                   .font = ui::FontType::Black,
                                   .align = TextAlign::Center,
                                   .wrap = false,
                                   .smallestSize = 40});
    name.GetTransform().Stretch(30, 52, 30, 4);
    panel.nameText = name;
    Label& title = ui::Text(plate, {.name = "Title",
                                    .size = ui::size::small,
                                    .font = ui::FontType::Bold,
                                    .color = ui::color::berry,
                                    .align = TextAlign::Center,
                                    .wrap = false,
                                    .smallestSize = 28});
    title.GetTransform().Stretch(30, 14, 30, 90);
    panel.titleText = title;
}

void AddStickers(Object& middle, ChildProfilePanel& panel) {
    constexpr Vec2 kPlaces[kStickers]{{-864, 210}, {-878, 54}, {-864, -102}};
    for (const Vec2 place : kPlaces) {
        Object& circle = middle.Add("Sticker");
        circle.GetTransform().SetPosition(place).SetSize({124, 124});
        circle.Add<ui::Slab>().SetLook(
            {.top = ui::color::paper, .low = ui::color::paper, .radius = 62, .shadow = 0.2f});
        panel.stickers.push_back(ui::Picture(circle, "", {.name = "Picture", .box = {94, 94}}));
    }
}

void AddButtons(Object& content, Object& middle, ChildProfilePanel& panel) {
    panel.playButton = ui::LargeButton(
        middle, {.name = "Play", .text = "Profile.Play", .icon = "ui/play", .tone = ui::tone::go, .width = 1080});
    panel.playButton->GetTransform().SetPosition({350, -380});
    panel.editButton = ui::IconButton(middle, {.name = "Edit", .icon = "ui/pencil", .tone = ui::tone::sun});
    panel.editButton->GetTransform().SetPosition({-340, -100});
    panel.switchUser =
        ui::CornerButton(content, ui::Corner::TopStart, {.name = "SwitchChild", .icon = "ui/back", .sound = "ui/back"});
    panel.quitToLogin =
        ui::SmallButton(content, {.name = "QuitToLogin", .text = "Profile.QuitToLogin", .tone = ui::tone::plain});
    ui::PlaceInCorner(*panel.quitToLogin, ui::Corner::TopStart, {210, 120});
}

}  // namespace

void ChildProfilePanel::OnCreate() {
    playButton->onClick.Add(*this, &ChildProfilePanel::Play);
    switchUser->onClick.Add(*this, [this] { OnSwitchAccountsPressed.Raise(); });
    quitToLogin->onClick.Add(*this, [this] { OnQuitToLoginPressed.Raise(); });
    editButton->onClick.Add(*this, [this] {
        GetWorld().System<shell::AvatarViews>().dress(profile_, WhileAlive(*this, [this] {
                                                          ShowLooks();
                                                          OnSelectionUpdate.Raise();
                                                      }));
    });
}

void ChildProfilePanel::Init(const std::shared_ptr<backend::ChildProfile>& child) {
    profile_ = child;
    content->SetActive(true);
    playButton->SetInteractable(true);
    switchUser->GetObject().SetActive(HasAccount());
    quitToLogin->GetObject().SetActive(!HasAccount());
    editButton->GetObject().SetActive(bool(GetWorld().System<shell::AvatarViews>().dress));
    ShowLooks();
    cards->Show(*child);
    music->PlaySingleClip();
}

void ChildProfilePanel::Hide() {
    content->SetActive(false);
    music->StopPlaying();
}

void ChildProfilePanel::ShowLooks() {
    nameText->SetText(profile_->name);
    const bool titled = !profile_->selectedTitle.empty();
    nameText->GetTransform().Stretch(30, titled ? 52 : 14, 30, 4);
    titleText->GetObject().SetActive(titled);
    ui::SetText(*titleText, "Title." + profile_->selectedTitle);
    avatar->Show(*profile_);
    ShowStickers();
}

void ChildProfilePanel::ShowStickers() {
    for (std::size_t i = 0; i < stickers.size(); ++i) {
        const std::string chosen = i < profile_->selectedStickers.size() ? profile_->selectedStickers[i] : "Empty";
        stickers[i]->GetObject().Parent()->SetActive(chosen != "Empty");
        if (chosen != "Empty") stickers[i]->SetSprite("rewards/" + chosen);
    }
}

void ChildProfilePanel::Play() {
    playButton->SetInteractable(false);
    const auto enter = [this] {
        OnMainMenuPressed.Raise();
        foundation::Extensions::Delay(*this, 0.5, [] {
            if (auto* sounds = foundation::LobbySoundsController::Instance()) sounds->PlaySound("SchoolStart");
        });
    };
    ScreenSwapper::instance ? ScreenSwapper::instance->SwapScreens("ProfileToMain", enter) : enter();
}

void BuildChildProfile(Scene& scene) {
    constexpr int kOrder = 10;
    Object& page = ui::Page(scene, "ChildProfile", Canvas::kLandscape, kOrder);
    ChildProfilePanel& panel = page.Add<ChildProfilePanel>();
    panel.music = foundation::AddSoundSlot(page, "profile/profile", {.group = "music", .loop = true});
    Object& content = page.Add("Content");
    content.GetTransform().Stretch();
    content.SetActive(false);
    panel.content = content;
    Object& middle = content.Add("Middle");
    middle.GetTransform().SetSize(Canvas::kLandscape);
    AddStickers(middle, panel);
    AddChild(middle, panel);
    panel.cards = AddProfileCards(middle);
    AddButtons(content, middle, panel);
}

}  // namespace accounts
