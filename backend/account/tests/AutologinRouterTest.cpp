#include "backend/account/AutologinRouter.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"

namespace backend {
namespace {

TEST(AutologinRouter, GoesWhereTheNotificationLeadsAndNowhereElse) {
    engine::World world;
    AutologinRouter& router = world.ActiveScene().Add("router").Add<AutologinRouter>();
    router.DecipherRoute = [](const std::string& route) {
        return route == "class.space" ? Destination::ClassroomSpace : Destination::None;
    };
    std::string visits;
    router.OnAutologinEnterDestination.Add([&](const std::string& player, Destination destination) {
        visits += player + std::to_string(int(destination)) + " ";
    });
    AutologinRouter::LastPlayer = "noa";
    const struct {
        bool isActive;
        const char* route;
        bool goes;
    } cases[] = {{true, "class.space", true}, {false, "class.space", false}, {true, "", false}, {true, "moon", false}};
    for (const auto& each : cases) {
        AutologinRouter::Active = each.isActive;
        AutologinRouter::LastRoute = each.route;
        EXPECT_EQ(router.Init(), each.goes) << each.route;
    }
    EXPECT_EQ(visits, "noa8 ");

    router.GetObject().Destroy();
    world.Frame(0.02);
    EXPECT_FALSE(AutologinRouter::Active);
    EXPECT_EQ(AutologinRouter::LastRoute, "");
}

}  // namespace
}  // namespace backend
