#include <gtest/gtest.h>

#include "engine/bodies/Bodies.h"
#include "engine/bodies/Body.h"
#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "ui/scenery/DustParticlesController.h"
#include "ui/scenery/GroupTint.h"
#include "ui/scenery/Sprite3DGroup.h"
#include "ui/scenery/Sprite3DGroupLayer.h"

namespace ui {
namespace {

using namespace engine;

class SceneryTest : public testing::Test {
protected:
    void Run(double seconds) {
        for (double t = 0; t < seconds - 0.01; t += 0.02) world.Frame(0.02);
    }

    World world;
    Object& group = world.ActiveScene().Add("group");
};

TEST_F(SceneryTest, ATintGreysEverythingBelow) {
    Object& hidden = group.Add("hidden");
    Picture& picture = hidden.Add<Picture>();
    picture.SetColor({1, 0, 0, 1});
    hidden.SetActive(false);
    GroupTint& tint = group.Add<GroupTint>();
    tint.SetTint(0);
    EXPECT_EQ(picture.GetColor(), (Color{0.5f, 0.5f, 0.5f}));
    tint.SetTint(2);
    EXPECT_EQ(picture.GetColor(), (Color{1, 1, 1}));
    tint.tintOpacity = 0;
    tint.SetTint(0.5f);
    EXPECT_EQ(picture.GetColor(), (Color{1, 0, 0}));
}

TEST_F(SceneryTest, AMoteGrowsFadesAndIsBornAgain) {
    Object& mote = group.Add("mote");
    mote.GetTransform().SetPosition({10, 0}).SetScale(2);
    Picture& picture = mote.Add<Picture>();
    group.Add<DustParticlesController>([](DustParticlesController& dust) { dust.minLifeTime = dust.maxLifeTime = 4; });
    const struct {
        double seconds;
        float scale, alpha;
    } steps[]{{0.2, 0.2f, 0.5f}, {0.2, 0.4f, 1}, {1.6, 2, 1}, {1.6, 0.4f, 1}, {0.2, 0.2f, 0.5f}, {0.4, 0.2f, 0.5f}};
    for (const auto& [seconds, scale, alpha] : steps) {
        Run(seconds);
        EXPECT_NEAR(mote.GetTransform().Scale().x, scale, 0.03f);
        EXPECT_NEAR(picture.GetColor().a, alpha, 0.08f);
        EXPECT_NEAR(Distance(mote.GetTransform().Position(), {10, 0}), 1.5f, 1e-4f);
    }
}

TEST_F(SceneryTest, TheFirstZoneDecidesUntilItIsLeft) {
    world.System<Bodies>().SetGravity({});
    std::string told;
    const auto addBox = [&](Object& object, float x, float width) -> Collider& {
        object.GetTransform().SetPosition({x, 0});
        object.Add<Body>().kind = Body::Kind::Driven;
        Collider& box = object.Add<Collider>();
        box.size = {width, 1};
        return box;
    };
    Object& walker = world.ActiveScene().Add("walker");
    {
        BuildScope building(world);
        for (const int order : {5, 7}) {
            Object& zone = group.Add("zone");
            addBox(zone, order == 5 ? 0.f : 2.f, 3).trigger = true;  // they overlap
            zone.Add<Sprite3DGroupLayer>().orderingLayer = order;
        }
        auto& zones = group.Add<Sprite3DGroup>();
        zones.OnOrderRequest = [&](Sprite3DGroup& asking) { told += std::to_string(asking.RequiredOrder()); };
        zones.OnStopRequest = [&] { told += "-"; };
        addBox(walker, -5, 0.5f);
        walker.Get<Body>()->kind = Body::Kind::Moving;
    }
    for (const float x : {-5.f, 0.f, 1.f, 3.f, 9.f}) {
        walker.GetTransform().SetPosition({x, 0});
        Run(0.2);
        told += ' ';
    }
    EXPECT_EQ(told, " 5  -7 - ");
}

}  // namespace
}  // namespace ui
