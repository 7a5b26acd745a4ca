#include "foundation/helpers/PersistentManager.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"

namespace foundation {
namespace {

struct Manager final : PersistentManager<Manager> {
    int starts = 0;
    void OnStart() override { ++starts; }
};

TEST(PersistentManager, OutlivesItsSceneAndStaysTheOnlyOne) {
    EXPECT_FALSE(Manager::Instance());
    engine::World world;
    const auto addManager = [](engine::Scene& scene) { scene.Add("manager").Add<Manager>(); };
    engine::Scene& first = world.Build("First", addManager);
    Manager* manager = Manager::Instance();
    ASSERT_TRUE(manager);
    world.Unload(first);
    world.Build("Second", addManager);
    world.Frame(0.1);
    EXPECT_EQ(world.FindAll<Manager>(), std::vector{manager});
    EXPECT_EQ(Manager::Instance(), manager);
    EXPECT_EQ(manager->starts, 1);
}

}  // namespace
}  // namespace foundation
