#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Moves.h"
#include "engine/show/Canvas.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "engine/show/Stage.h"
#include "engine/touch/Touches.h"
#include "engine/widgets/Slider.h"
#include "ui/Language.h"
#include "ui/movements/AnimatedButton.h"
#include "ui/movements/BreathAnimation.h"
#include "ui/movements/ButtonCTAAnimationScript.h"
#include "ui/movements/LoopAnimationBreathing.h"
#include "ui/movements/PopupsCloseAnimation.h"
#include "ui/movements/ShakeAnimation.h"
#include "ui/movements/TweenAnimationsUI.h"

namespace ui {
namespace {

using namespace engine;
using Tweens = TweenAnimationsUI;

/// A thing of 400 × 400 in the middle of a screen of 1000 × 1000.
class MovementsTest : public testing::Test {
protected:
    MovementsTest() {
        world.System<Stage>().SetScreen({1000, 1000});
        canvas.Add<Canvas>().reference = {1000, 1000};
        place.SetSize({400, 400});
        thing.Add<Picture>();
        world.Frame(0);
    }
    ~MovementsTest() override { Tweens::SetPlayAnims(true); }
    void Run(double seconds) {
        for (int i = 0; i < int(seconds * 100 + 0.5); ++i) world.Frame(0.01);
    }
    float Width() const { return place.Scale().x; }

    World world;
    Touches& touches = world.System<Touches>();
    Object& canvas = world.ActiveScene().Add("canvas");
    Object& thing = canvas.Add("thing");
    Transform& place = thing.GetTransform();
    Label& label = canvas.Add("label").Add<Label>();
    int called = 0;
    Tweens::Action call = [this] { ++called; };
};

TEST_F(MovementsTest, PopInAndOutGoAFifthTooFar) {
    Tweens::RectTransformPopIn(thing, {100, 50}, 1);
    Run(0.01);
    EXPECT_LT(place.Size().x, 10);
    Run(0.79);
    EXPECT_NEAR(place.Size().x, 120, 0.1);
    Run(0.2);
    EXPECT_EQ(place.Size(), (Vec2{100, 50}));
    Tweens::RectTransformPopOut(thing, 1);
    Run(0.2);
    EXPECT_NEAR(place.Size().y, 60, 0.1);
    Run(0.8);
    EXPECT_EQ(place.Size(), Vec2{});
}

TEST_F(MovementsTest, SlidesOvershootAndTakeARunUp) {
    Tweens::RectTransformSlideToPosition(thing, {100, 0}, 1, call);
    Run(0.79);
    EXPECT_EQ(called, 0);
    Run(0.01);
    EXPECT_EQ(called, 1);
    EXPECT_NEAR(place.Position().x, 120, 0.1);
    Run(0.2);
    EXPECT_EQ(place.Position().x, 100);

    Tweens::RectTransformSlideOutOfPosition(thing, {300, 0}, 1, call);
    Run(0.31);
    EXPECT_EQ(called, 2);
    Run(0.15);
    EXPECT_EQ(place.Position().x, 80) << "holds still";
    Run(0.55);
    EXPECT_EQ(place.Position().x, 300);
}

TEST_F(MovementsTest, CountsShowTheWayAndEndExactly) {
    world.System<Language>().Speak({.find = [](const std::string&) {
        static const std::string text = "You have <number> stars";
        return &text;
    }});
    Tweens::TextNumberMoveToValue(label, 0, 10, 1, call);
    std::string last;
    for (int i = 0; i < 100 && label.Text() != "10"; ++i) Run(0.01);
    EXPECT_EQ(called, 0) << "10 is shown from 9.5 on";
    Run(1);
    EXPECT_EQ(called, 1);
    Tweens::TextNumberMoveToValue(label, 0, 10, "%", 1);
    Run(1.01);
    EXPECT_EQ(label.Text(), "10%");

    Tweens::TextNumberMoveToValue(label, "Stars", 0, 10, 1, call);
    while (called == 1) {
        last = label.Text();
        Run(0.01);
    }
    EXPECT_EQ(last, "You have 9 stars") << "10 comes with the last step";
    EXPECT_EQ(label.Text(), "You have 10 stars");

    Tweens::TextNumberMoveToValue(label, 5, 0, 1, call);
    EXPECT_EQ(label.Text(), "0");
    EXPECT_EQ(called, 3) << "at once";
}

TEST_F(MovementsTest, JumpToTheirEndsWhenMovementsAreOff) {
    Tweens::SetPlayAnims(false);
    Slider& slider = canvas.Add("slider").Add<Slider>();
    Tweens::RectTransformPopIn(thing, {100, 50}, 1);
    EXPECT_EQ(place.Size(), (Vec2{100, 50}));
    Tweens::RectTransformSlideToPosition(thing, {7, 8}, 1, call);
    EXPECT_EQ(place.Position(), (Vec2{7, 8}));
    Tweens::SliderSlideToValue(slider, 0.5f, 1, call);
    EXPECT_EQ(slider.Value(), 0.5f);
    Tweens::TextNumberMoveToValue(label, 0, 42, 1, call);
    EXPECT_EQ(label.Text(), "42");
    Tweens::TextReveal(label, "Hello", 1);
    EXPECT_EQ(label.Text(), "Hello");
    Tweens::RectTransformPopOut(thing, 1);
    EXPECT_EQ(place.Size(), Vec2{});
    EXPECT_EQ(called, 3);
    Run(2);
    EXPECT_EQ(called, 3);
}

TEST_F(MovementsTest, ATextChangesInTheMiddleOfItsPunch) {
    label.SetText("4");
    std::string order;
    Tweens::TweenTextChangePunch(label, "5", 0.5f, 1, [&] { order += label.Text(); }, [&] { order += label.Text(); });
    Run(0.49);
    EXPECT_EQ(order, "");
    Run(0.03);
    EXPECT_EQ(order, "45");
    Run(0.5);
    EXPECT_EQ(label.GetTransform().Scale(), (Vec2{1, 1}));
}

TEST_F(MovementsTest, ASequencePlaysItsTweensOneByOne) {
    const engine::Tween sequence = Tweens::StartAsyncSequence(
        thing, 0.5, call, {Move(thing, {100, 0}, 1).SetEase(Ease::Linear), Scale(thing, 2, 1)});
    Run(1);
    EXPECT_NEAR(place.Position().x, 50, 0.1);
    EXPECT_EQ(Width(), 1);
    Run(1.49);
    EXPECT_EQ(called, 0);
    Run(0.02);
    EXPECT_EQ(called, 1);
    EXPECT_EQ(Width(), 2);
    EXPECT_TRUE(sequence.Over());
}

TEST_F(MovementsTest, APressedThingComesBackToItsSize) {
    place.SetScale({-2, 2});  // also a mirrored one
    thing.Add<AnimatedButton>();
    Run(0.01);
    touches.Press(0, {500, 500});
    Run(0.2);
    EXPECT_NEAR(Width(), -1.9f, 1e-4f);
    touches.Move(0, {990, 990});
    Run(0.2);
    EXPECT_EQ(Width(), -2) << "the finger has left";
    touches.Release(0, {990, 990});
    touches.Press(0, {500, 500});
    Run(0.03);
    touches.Release(0, {500, 500});
    Run(0.5);
    EXPECT_EQ(Width(), -2) << "after a quick tap";

    touches.Press(0, {500, 500});
    Run(0.2);
    thing.SetActive(false);
    EXPECT_EQ(Width(), -2) << "taken away under the finger";
}

TEST_F(MovementsTest, AShakenThingStandsWhereItStood) {
    place.SetPosition({10, 0});
    thing.Add<ShakeAnimation>();
    for (int tap = 0; tap < 4; ++tap) {
        touches.Press(0, {500, 500});
        touches.Release(0, {500, 500});
        Run(0.2);  // the next one comes in the middle of the shaking
    }
    EXPECT_NE(place.Position().x, 10);
    thing.SetActive(false);
    EXPECT_EQ(place.Position(), (Vec2{10, 0}));
    EXPECT_EQ(Width(), 1);
}

TEST_F(MovementsTest, OneBreathAtATime) {
    BreathAnimation& breath = thing.Add<BreathAnimation>([](BreathAnimation& b) { b.parameters.startOnEnable = true; });
    Run(1);
    EXPECT_NEAR(Width(), 1.05f, 1e-3f);
    for (int tap = 0; tap < 5; ++tap) {
        touches.Press(0, {500, 500});
        EXPECT_EQ(Width(), 1) << "holds its breath";
        touches.Release(0, {500, 500});
        Run(0.1);
    }
    Run(0.8);
    EXPECT_EQ(Width(), 1) << "for a second";
    Run(1.1);
    EXPECT_NEAR(Width(), 1.05f, 1e-3f);
    breath.StopBreathing();
    Run(3);
    EXPECT_EQ(Width(), 1) << "no older breath goes on";
}

TEST_F(MovementsTest, ACallToActionPulsesForEverAndStaysMirrored) {
    place.SetScale({-1, 1});
    thing.Add<ButtonCTAAnimationScript>([](ButtonCTAAnimationScript& pulse) {
        pulse.xScalePositive = false;
        pulse.scaleOut = 1.5f;
        pulse.timeForOut = pulse.timeForIn = 0.5;
    });
    for (int round = 0; round < 3; ++round) {
        Run(0.52);
        EXPECT_NEAR(Width(), -1.5f, 0.02f);
        Run(0.48);
        EXPECT_NEAR(Width(), -1, 0.02f);
    }
}

TEST_F(MovementsTest, APopupIsGoneBeforeItSaysSo) {
    auto& closing = canvas.Add<PopupsCloseAnimation>();
    closing.popupContent = thing;
    closing.backgroundImage = thing.Get<Picture>();
    closing.StartAnimation([this] {
        ++called;
        EXPECT_EQ(Width(), 0);
    });
    Run(0.1);
    EXPECT_NEAR(Width(), 1.1f, 0.01f);
    Run(0.35);
    EXPECT_EQ(called, 1);
    EXPECT_EQ(thing.Get<Picture>()->GetColor().a, 0);
}

TEST_F(MovementsTest, ACharacterPlaysRestsAndPlaysAgain) {
    {
        BuildScope building(world);
        ClipPlayer& player = thing.Add<ClipPlayer>();
        player.AddState("Still", Clip(0));
        player.AddState("Nod", Clip(1).Call(0, [this] { ++called; }));
        LoopAnimationBreathing& loop = thing.Add<LoopAnimationBreathing>();
        loop.animationName = "Nod";
        loop.delayLoops = 2;
    }
    Run(2.9);
    EXPECT_EQ(called, 1);
    Run(3);
    EXPECT_EQ(called, 2);
    thing.SetActive(false);
    Run(10);
    EXPECT_EQ(called, 2);
}

}  // namespace
}  // namespace ui
