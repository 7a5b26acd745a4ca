#include "foundation/events/AppEventSystem.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "foundation/events/AppEventListener.h"
#include "foundation/log/tests/LogLines.h"

namespace foundation {
namespace {

constexpr int kKey = EventID::LobbyFlow::MusicSettingChange;

struct Listener final : engine::Living {
    std::string heard;
    void Hear(const EventData& data) { heard += data.ObjectType() + ";"; }
};

class AppEventSystemTest : public testing::Test {
protected:
    ~AppEventSystemTest() override { AppEventSystem::Reset(); }

    LogLines lines;
    Listener listener;
};

TEST_F(AppEventSystemTest, TheFirstPayloadThatIsHeardSettlesTheType) {
    AppEventSystem::Invoke(kKey, 5);
    EXPECT_TRUE(lines.Take().empty()) << "nobody has listened yet";

    AppEventSystem::Register(kKey, listener, &Listener::Hear);
    AppEventSystem::Invoke(kKey, true);
    EXPECT_EQ(lines.Take(), (Lines{"LOG: foundation::EventData | EVENT INVOKING - KEY: LobbyFlow.MusicSettingChange"}));
    AppEventSystem::RemoveAll(kKey);
    AppEventSystem::Register(kKey, listener, &Listener::Hear);
    AppEventSystem::Invoke(kKey, 5);
    AppEventSystem::Invoke(kKey);
    EXPECT_EQ(lines.Take(),
              (Lines{"ERROR: foundation::EventData | EVENT INVOKING FAILED - KEY: LobbyFlow.MusicSettingChange\n"
                     "EVENT DATA TYPE NOT MATCHING! STORED TYPE: Int32 | EXPECTED TYPE: Boolean",
                     "ERROR: foundation::EventData | EVENT INVOKING FAILED - KEY: LobbyFlow.MusicSettingChange\n"
                     "EVENT DATA TYPE NOT MATCHING! STORED TYPE:  | EXPECTED TYPE: Boolean"}));
    EXPECT_EQ(listener.heard, "Boolean;");
}

TEST_F(AppEventSystemTest, AnEventFirstRaisedWithoutAPayloadStaysWithoutOne) {
    AppEventSystem::Register(kKey, listener, &Listener::Hear);
    AppEventSystem::Invoke(kKey);
    AppEventSystem::Invoke(kKey, "text");
    EXPECT_EQ(listener.heard, ";");
}

TEST_F(AppEventSystemTest, UnregisterRemovesEveryRegistrationOfTheOwner) {
    AppEventSystem::Register(kKey, listener, &Listener::Hear);
    AppEventSystem::Register(kKey, listener, &Listener::Hear);
    int others = 0;
    const auto other = AppEventSystem::Register(kKey, [&](const EventData&) { ++others; });
    AppEventSystem::Invoke(kKey);
    AppEventSystem::Unregister(kKey, listener);
    AppEventSystem::Invoke(kKey);
    AppEventSystem::Unregister(kKey, other);
    AppEventSystem::Invoke(kKey);
    EXPECT_EQ(listener.heard, ";;");
    EXPECT_EQ(others, 2);
}

TEST_F(AppEventSystemTest, AComponentListensWhileItLivesThoughSwitchedOff) {
    struct Counter final : AppEventListener {
        int* count = nullptr;
        std::map<int, Handler> EventListenersByID() override {
            return {{EventID::User::ExpGain, [this](const EventData& data) { *count += *data.Fetch<int>(); }}};
        }
    };
    int count = 0;
    engine::World world;
    engine::Object& object = world.ActiveScene().Add("object");
    object.Add<Counter>([&](Counter& counter) { counter.count = &count; });
    AppEventSystem::Invoke(EventID::User::ExpGain, 3);
    object.SetActive(false);
    AppEventSystem::Invoke(EventID::User::ExpGain, 4);
    object.Destroy();
    AppEventSystem::Invoke(EventID::User::ExpGain, 5);
    EXPECT_EQ(count, 7);
}

TEST_F(AppEventSystemTest, APayloadIsReadAsWhatItIs) {
    EXPECT_EQ(EventData("text").Fetch<std::string>(), "text");
    EXPECT_EQ(EventData(Pair{true, 7}).Fetch<std::string>(), std::nullopt);
    EXPECT_EQ(EventData().Fetch<bool>(), std::nullopt);
    const std::string head =
        "ERROR: foundation::EventData | Type Mismatch!\n"
        "The object housed in this event data object is not of the type requested by Fetch():\n";
    EXPECT_EQ(lines.Take(), (Lines{head + "Requested type (String) != Housed object Type (Pair<Boolean, Int32>).",
                                   head + "Requested type (Boolean) != Housed object Type (null)."}));
}

TEST(EventID, NamesEveryGroup) {
    const std::pair<int, const char*> cases[] = {
        {EventID::User::Error, "User.Error"},
        {EventID::EntryFlow::PrivacyPolicyOpen, "EntryFlow.PrivacyPolicyOpen"},
        {218, "LobbyFlow.MusicSettingChange"},
        {312, "Games.LevelCompleted"},
        {473, "Analytics.SettingsAcquired"},
        {610, "Notifications.TryAdventures"},
        {6, "Int32.6"},
        {999, "Int32.999"},
        {-1, "Int32.-1"},
    };
    for (const auto& [key, name] : cases) EXPECT_EQ(EventID::ConvertToString(key), name);
}

}  // namespace
}  // namespace foundation
