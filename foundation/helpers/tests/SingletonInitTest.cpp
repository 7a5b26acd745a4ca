#include "foundation/helpers/SingletonInit.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

struct Music final : engine::Component {};

TEST(SingletonInit, MakesOneThatOutlivesItsScene) {
    engine::World world;
    const auto addInit = [](engine::Scene& scene) {
        scene.Add("init").Add<SingletonInit<Music>>().prefab = [](engine::Object& parent) -> engine::Object& {
            engine::Object& object = parent.Add("music");
            object.Add<Music>();
            return object;
        };
    };
    engine::Scene& first = world.Build("First", addInit);
    Music* music = SingletonInit<Music>::TryGetInstance();
    ASSERT_TRUE(music);
    EXPECT_TRUE(world.FindObject("init"));

    world.Unload(first);
    world.Frame(0.1);
    world.Build("Second", addInit);
    EXPECT_EQ(world.FindAll<Music>(), std::vector{music});
    EXPECT_FALSE(world.FindObject("init")) << "not needed any more";

    music->GetObject().Destroy();
    EXPECT_FALSE(SingletonInit<Music>::TryGetInstance());
    world.Build("Third", addInit);
    EXPECT_TRUE(SingletonInit<Music>::TryGetInstance());
}

}  // namespace
}  // namespace foundation
