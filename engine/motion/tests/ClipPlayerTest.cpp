#include "engine/motion/ClipPlayer.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/show/Group.h"

namespace engine {
namespace {

class ClipPlayerTest : public testing::Test {
protected:
    ClipPlayerTest() {
        world.Build("Scene", [this](Scene& scene) {
            cover = &scene.Add("Cover");
            door = &cover->Add("Door");
            group = &door->Add<Group>();
            player = &cover->Add<ClipPlayer>();
            player
                ->AddState("In", Clip(0.4)
                                     .Position("Door", {{0, {-8, 0}}, {0.4, {0, 0}, Ease::Linear}})
                                     .Call(0, [this] { steps += 'i'; })
                                     .Call(0.2, [this] { steps += 'm'; }))
                .AtEnd("Wait");
            player->AddState("Wait", Clip(0.2).Rotation("Door", {{0, 0}, {0.2, 90, Ease::Linear}}).Loop())
                .On("OutAnimation", "Out");
            player->AddState("Walk", Clip(1).Position("", {{0, {1, 1}}}));
            player->AddState("Out", Clip(0.3).Alpha("Door", {{0.1, 1}, {0.3, 0, Ease::Linear}}));
            player->FromAnyState().On("Again", "In");
        });
    }
    void Frames(int count, double seconds = 0.1) {
        for (int i = 0; i < count; ++i) {
            steps += '|';
            world.Frame(seconds);
        }
    }
    Vec2 Door() const { return door->GetTransform().Position(); }

    World world;
    Object* cover = nullptr;
    Object* door = nullptr;
    Group* group = nullptr;
    ClipPlayer* player = nullptr;
    std::string steps;
};

TEST_F(ClipPlayerTest, BeginsAtOnceAndLeadsOnAtItsEnd) {
    EXPECT_EQ(Door(), (Vec2{-8, 0})) << "before the first frame";
    EXPECT_EQ(player->CurrentClipLength(), 0.4);
    EXPECT_EQ(steps, "");
    Frames(3);
    EXPECT_FLOAT_EQ(Door().x, -2);
    Frames(2);
    EXPECT_EQ(Door().x, 0);
    EXPECT_EQ(player->CurrentClipLength(), 0.2);
    EXPECT_FLOAT_EQ(door->GetTransform().Rotation(), 45);
    Frames(1);
    EXPECT_FLOAT_EQ(door->GetTransform().Rotation(), 90);
    Frames(1);
    EXPECT_FLOAT_EQ(door->GetTransform().Rotation(), 45) << "it loops";
    EXPECT_EQ(steps, "|i|m|||||");
}

TEST_F(ClipPlayerTest, ALongFrameLeavesNothingOut) {
    Frames(1, 0.5);
    EXPECT_EQ(steps, "|im");
    EXPECT_EQ(Door().x, 0);
    EXPECT_FLOAT_EQ(door->GetTransform().Rotation(), 45) << "what was left of the frame went into the next clip";
}

TEST_F(ClipPlayerTest, ARoutineFindsTheNewLengthAfterATrigger) {
    Frames(5);
    player->StartRoutine([&]() -> Routine<> {
        player->SetTrigger("OutAnimation");
        co_await EndOfFrame();
        EXPECT_EQ(player->CurrentClipLength(), 0.3);
        co_await Seconds(player->CurrentClipLength());
        co_await NextFrame();
        EXPECT_EQ(group->Alpha(), 0);
        steps += 'o';
    });
    steps.clear();
    Frames(4);
    EXPECT_FLOAT_EQ(group->Alpha(), 0);
    Frames(1);
    EXPECT_EQ(steps, "|||||o");
}

TEST_F(ClipPlayerTest, TriggersWaitAndAreUsedUp) {
    player->SetTrigger("OutAnimation");  // too early: waits for a state that takes it
    Frames(1);
    EXPECT_EQ(player->CurrentClipLength(), 0.4);
    Frames(4);
    EXPECT_EQ(player->CurrentClipLength(), 0.3);
    player->SetTrigger("Again");
    Frames(5);
    EXPECT_EQ(player->CurrentClipLength(), 0.2) << "and is not taken twice";

    player->Play("Walk");
    Frames(1);
    EXPECT_EQ(player->CurrentClipLength(), 1);
    EXPECT_EQ(cover->GetTransform().Position(), (Vec2{1, 1}));
}

TEST_F(ClipPlayerTest, StandsStillWhenSwitchedOffAndBeginsAnewWithItsObject) {
    Frames(2);
    player->SetEnabled(false);
    Frames(2);
    EXPECT_FLOAT_EQ(Door().x, -4);
    player->SetEnabled(true);
    Frames(1);
    EXPECT_FLOAT_EQ(Door().x, -2);
    cover->SetActive(false);
    cover->SetActive(true);
    EXPECT_FLOAT_EQ(Door().x, -8);
}

TEST_F(ClipPlayerTest, SaysOnceWhatIsMissing) {
    std::vector<std::string> lines;
    const LogTarget former = SetLogTarget([&](LogLevel, const std::string& line) { lines.push_back(line); });
    Object& object = world.ActiveScene().Add("Robot");
    object.Add<ClipPlayer>([](ClipPlayer& robot) {
        robot.AddState("Idle", Clip(1).Position("Arm", {{0, {1, 1}}}).Alpha("", {{0, 1}})).On("Wave", "Waving");
    });
    auto& robot = *object.Get<ClipPlayer>();
    robot.SetTrigger("Jump");
    robot.Play("Dance");
    Frames(3);
    SetLogTarget(former);
    const char* missing[]{"Waving", "Arm", "\"\"", "Jump", "Dance"};
    ASSERT_EQ(lines.size(), std::size(missing));
    for (std::size_t i = 0; i < lines.size(); ++i) EXPECT_NE(lines[i].find(missing[i]), std::string::npos) << lines[i];
}

TEST_F(ClipPlayerTest, ValuesThatCannotBeBlendedHold) {
    std::string mouth;
    bool lid = true;
    Object& face = world.ActiveScene().Add("Face");
    Object& eye = face.Add("Eye");
    face.Add<ClipPlayer>([&](ClipPlayer& talking) {
        talking.AddState("Talk", Clip(0.4)
                                     .Value<std::string>("", {{0, "shut"}, {0.2, "open"}},
                                                         [&](Object&, const std::string& picture) { mouth = picture; })
                                     .Value<bool>("Eye", {{0, true}, {0.3, false}},
                                                  [](Object& lit, const bool& open) { lit.SetActive(open); })
                                     .Loop());
    });
    std::string seen;
    for (int i = 0; i < 5; ++i) {
        Frames(1);
        lid = !eye.ActiveSelf();
        seen += mouth + (lid ? "- " : "o ");
    }
    EXPECT_EQ(seen, "shuto openo open- open- shuto ");
}

}  // namespace
}  // namespace engine
