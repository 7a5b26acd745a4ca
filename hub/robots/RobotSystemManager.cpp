#include "hub/robots/RobotSystemManager.h"

#include "avatar/talks/ConvoManager.h"
#include "backend/progress/PlayerDataController.h"
#include "backend/records/ChildProfile.h"
#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Moves.h"
#include "engine/show/Canvas.h"
#include "engine/show/Group.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "foundation/log/Logger.h"
#include "foundation/sound/LobbySoundsController.h"
#include "hub/companion/Companions.h"
#include "hub/robots/RobotCompanion.h"
#include "hub/robots/RobotScreenManager.h"
#include "ui/BackKey.h"
#include "ui/Corners.h"
#include "ui/Page.h"

namespace hub {
using namespace engine;
using foundation::LobbySoundsController, foundation::Logger;
namespace {

constexpr char kMusic[] = "RobotWorkshop";

}  // namespace

RobotProgress& RobotSystemManager::Progress() const { return GetWorld().System<RobotProgress>(); }

bool RobotSystemManager::CheckForNewParts(const Child& child) { return Progress().CheckForNewParts(*child); }

float RobotSystemManager::WayToNextPart(const backend::ChildProfile& child) const {
    return Progress().GetXpMilestonesForNextPart(&child).Passed(child.exp);
}

/// Once for each child on each device: older versions didn't count robots.
void RobotSystemManager::VerifyRobotStats(const Child& child) {
    auto& preferences = GetWorld().System<Preferences>();
    const std::string key = child->uuid + "_RobotsCountMigrated_v2";
    if (preferences.Has(key)) return;
    Progress().UpdateBotsBuilt(GetWorld().System<backend::PlayerDataController>().stats, *child);
    preferences.SetInt(key, 1);
}

void RobotSystemManager::CheckIfGotPartsToBuild(const Child& child) {
    const bool waits = Progress().NextPartToBuild(GetWorld().System<RobotsRecipes>().allParts, *child).has_value();
    Logger::Log(this, std::string("SHOULD GET PART: ") + (waits ? "True" : "False"));
}

void RobotSystemManager::ShowFollower(int selectedRobot) { GetWorld().System<Companions>().Select(selectedRobot); }

void RobotSystemManager::EnterRobotScreen(const Child& child) {
    childProfile_ = child;
    StopRoutines();
    StartRoutine(OpenRoom());
}

/// The workshop is large, so it is only in memory while a child is there.
Routine<> RobotSystemManager::OpenRoom() {
    if (auto* sounds = LobbySoundsController::Instance()) {
        sounds->StopSound("SchoolStart");
        sounds->PlaySound(kMusic, true);
    }
    Pictures& pictures = GetWorld().System<Pictures>();
    co_await Until([&pictures] { return pictures.Preload("workshop"); });
    page->DestroyChildren();
    page->SetActive(true);
    co_await NextFrame();  // now it is as large as the screen
    RobotScreenManager& room = AddWorkshop(*page);
    room.tutorial = tutorial;
    room.OnSelectRobot.Add(*this, &RobotSystemManager::RobotSelectCallback);
    ui::CornerButton(*page, ui::Corner::TopStart,
                     {.name = "LeaveWorkshop", .icon = "ui/back", .onClick = [this] { HideRobotRoom(); }})
        .GetObject()
        .Add<ui::BackKey>();
    Object& door = *page->FindBelow("door");
    door.Get<Picture>()->touchable = true;
    door.Add<Button>().onClick.Bind([this] { HideRobotRoom(); });
    room.UpdateScreenSettings(childProfile_);
    Group& group = *page->Get<Group>();
    group.SetAlpha(0);
    Fade(group, 1, 0.25);
}

void RobotSystemManager::HideRobotRoom() {
    if (!page->ActiveSelf()) return;
    page->SetActive(false);
    page->DestroyChildren();
    if (auto* sounds = LobbySoundsController::Instance()) sounds->StopSound(kMusic);
    OnExitRobotLab.Raise();
}

void RobotSystemManager::RobotSelectCallback(int robot) {
    childProfile_->selectedRobot = robot;
    OnSelectionUpdate.Raise();
    ShowFollower(robot);
}

void BuildRobotLab(Scene& scene) {
    constexpr float kUnits = 2.7f;  // in the world, where the child is 3.4 high
    World& world = scene.GetWorld();
    auto& companions = world.System<Companions>().allRobots;
    companions.clear();
    for (const RobotsRecipes::Robot& robot : world.System<RobotsRecipes>().robots) {
        const auto make = [robot](Object& parent) -> Object& {
            RobotCompanion& companion = AddRobot(parent, robot, kUnits);
            companion.TurnOnParts([](const auto&) { return true; });
            return companion;
        };
        companions.push_back({make, robot.tiltsWhenMoving, robot.isFlying});
    }

    RobotSystemManager& lab = scene.Add("RobotLab").Add<RobotSystemManager>();
    lab.tutorial = avatar::AddConvoManager(scene);
    lab.page = ui::Page(scene, "Workshop", Canvas::kLandscape);
    lab.page->Add<Group>();
    lab.page->SetActive(false);
}

}  // namespace hub
