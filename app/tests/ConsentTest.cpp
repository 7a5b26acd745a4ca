#include "app/tests/ScreenTest.h"
#include "foundation/consent/ConsentPopup.h"
#include "foundation/consent/GDPRPopupHandler.h"
#include "foundation/consent/UserConsent.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/settings/GlobalSettings.h"
#include "ui/Page.h"

namespace app {
namespace {

using foundation::AppEventSystem, foundation::EventID, foundation::GlobalSettings, foundation::UserConsent;

class ConsentTest : public ScreenTest {
protected:
    ConsentTest() {
        StartApp().world.Build("Settings", [this](engine::Scene& scene) {
            popup = foundation::MakeConsentPopup(ui::Page(scene, "Settings"));
        });
        AppEventSystem::Register(EventID::User::ConsentStatusUpdate,
                                 [this](auto&) { answers += UserConsent::DataCollection.Granted() ? "yes " : "no "; });
    }
    bool AwaitClosed() {
        return Await([](engine::ScreenReader& reader) { return !reader.Sees("Save"); });
    }

    engine::Ref<foundation::GDPRPopupHandler> popup;
    std::string answers;
};

TEST_F(ConsentTest, KeepsWhatTheParentDecidesAndShowsItNextTime) {
    GlobalSettings::Current().allowAI = GlobalSettings::Current().useMicrophone = true;
    EXPECT_FALSE(UserConsent::DataCollection.Asked());
    popup->EnablePopup("Settings");
    Tap("Toggle");
    Tap("Save");
    ASSERT_TRUE(AwaitClosed());
    EXPECT_TRUE(UserConsent::UseVoiceRecording.Granted());
    EXPECT_TRUE(UserConsent::DataCollection.Asked());
    EXPECT_FALSE(UserConsent::DataCollection.Granted());

    popup->EnablePopup("Settings");
    Tap("Save");
    ASSERT_TRUE(AwaitClosed());
    EXPECT_TRUE(UserConsent::UseVoiceRecording.Granted()) << "it was shown as it had been left";
    EXPECT_EQ(answers, "no no ");
}

TEST_F(ConsentTest, AsksNothingThatDoesNotMatter) {
    GlobalSettings::Current().showConsentPopup = false;
    popup->EnablePopup("Settings");
    EXPECT_FALSE(Await([](engine::ScreenReader& reader) { return reader.Sees("Save"); }));

    GlobalSettings::Current().showConsentPopup = true;
    popup->EnablePopup("Settings");
    Tap("Save");
    EXPECT_FALSE(UserConsent::UseVoiceRecording.Asked()) << "an app that doesn't listen";
}

}  // namespace
}  // namespace app
