#include "analytics/events/PropertyBank.h"
#include "analytics/services/AppAnalyticsManager.h"
#include "analytics/services/AttributionManager.h"
#include "analytics/services/ProductAnalyticsManager.h"
#include "foundation/consent/UserConsent.h"
#include "foundation/tests/TestApp.h"

namespace analytics {
namespace {

using foundation::AppEventSystem, foundation::EventData, foundation::UserConsent;
using Analytics = foundation::EventID::Analytics;
using Texts = std::vector<std::string>;

struct Notebook final : ServiceClient {
    explicit Notebook(std::string& target) : text(target) {}
    void Call(const std::string& act, const std::string& name, const engine::Json& details) override {
        text += act + "|" + name + "|" + (details.is_null() ? "" : engine::WriteJson(details)) + "\n";
    }
    std::string& text;
};

class ServicesTest : public testing::Test {
protected:
    ServicesTest() {
        AppEventSystem::Reset();
        engine::BuildScope building(app.world);
        engine::Object& object = app.world.Persistent().Add("Services");
        object.Add<ProductAnalyticsManager>().client = std::make_unique<Notebook>(product);
        object.Add<AppAnalyticsManager>().client = std::make_unique<Notebook>(entry);
        object.Add<AttributionManager>().client = std::make_unique<Notebook>(attribution);
    }
    ~ServicesTest() override { AppEventSystem::Reset(); }

    void Tell(int event, const EventData& data = {}) {
        product = entry = attribution = "";
        AppEventSystem::Invoke(event, data);
    }

    foundation::TestApp app;
    std::string product, entry, attribution;
};

TEST_F(ServicesTest, EachIsToldInItsOwnWay) {
    Tell(Analytics::VerificationComplete);
    EXPECT_EQ(product, "track|Code Verified|\n");
    EXPECT_EQ(entry, "log|code_verified|\n");
    EXPECT_EQ(attribution, "send|code_verified|\n");

    Tell(Analytics::LoginAttempt, Dictionary{{"result", true}, {"error", "none"}});
    EXPECT_EQ(product, "track|Login|{\"result\":\"True\",\"error\":\"none\"}\n");
    EXPECT_EQ(entry, "log|login|{\"result\":\"True\",\"error\":\"none\"}\n");

    Tell(Analytics::TalecraftEnter);
    EXPECT_EQ(product, "add to profile|Talecraft entered times|1\ntrack|Talecraft enter|\ntime|Talecraft exit|\n");
    Tell(Analytics::ExpGainRegister, 20);
    EXPECT_EQ(product, "add to profile|Total exp gained for this user|20\n");
    Tell(Analytics::MathProgressUpdate, "Course: 1, Lesson: 2");
    EXPECT_EQ(product,
              "register|Math progress|\"Course: 1, Lesson: 2\"\n"
              "set profile||{\"Math progress\":\"Course: 1, Lesson: 2\"}\n");
    Tell(Analytics::UserSignout, "d-2");
    EXPECT_TRUE(product.starts_with("flush||\nreset||\nidentify|d-2|\nregister|Session ID|\"d-2:")) << product;
    EXPECT_EQ(entry, "set user id||\"d-2\"\n");
}

TEST_F(ServicesTest, WhoPlaysIsToldOnlyWithConsent) {
    for (const bool consents : {false, true, false}) {
        UserConsent::DataCollection.SetConsent(consents);
        Tell(Analytics::ChildAgeSet, Texts{"6", "2019"});
        EXPECT_EQ(product, consents ? "set profile||{\"Age\":\"6\",\"Year of birth\":\"2019\"}\n" : "");
        Tell(Analytics::UserConsentConfirm, "dana@home.org");
        EXPECT_EQ(product, consents ? "set profile||{\"email\":\"dana@home.org\"}\n" : "");
        Tell(Analytics::TalecraftComplete, Dictionary{{"Story data", "Once upon a time"}});
        EXPECT_EQ(product.find("Once") != std::string::npos, consents);
        EXPECT_NE(product.find("track|Talecraft story complete|"), std::string::npos);
    }
}

TEST_F(ServicesTest, SharesWithAdvertisersOnlyAfterTwoAnswers) {
    const std::string shared = "limit data sharing||false\nopt in to tracking||\n";
    const struct {
        int question;
        bool answer, isShared;
    } talk[] = {{Analytics::UserConsentResultGet, false, false}, {Analytics::UserATTConsentResultGet, true, false},
                {Analytics::UserConsentResultGet, true, true},   {Analytics::UserATTConsentResultGet, false, false},
                {Analytics::UserConsentResultGet, true, false},  {Analytics::UserATTConsentResultGet, true, true}};
    for (const auto& [question, answer, isShared] : talk) {
        if (question == Analytics::UserConsentResultGet) UserConsent::DataCollection.SetConsent(answer);
        Tell(question, answer);
        EXPECT_EQ(attribution.ends_with(shared), isShared) << attribution;
        EXPECT_EQ(attribution.ends_with("limit data sharing||true\n"), !isShared) << attribution;
    }
}

}  // namespace
}  // namespace analytics
