#include <gtest/gtest.h>

#include <future>

#include "backend/progress/PlayerDataController.h"
#include "backend/progress/StatIDs.h"
#include "backend/records/ChildProfile.h"
#include "backend/requests/RequestCaller.h"
#include "engine/show/Canvas.h"
#include "engine/web/tests/TestServer.h"
#include "foundation/tests/PlayedApp.h"
#include "hub/rewards/GemStoreManager.h"
#include "ui/Page.h"

namespace hub {
namespace {

using backend::StatIDs, backend::ProgressSender;
using Child = std::shared_ptr<backend::ChildProfile>;

/// A shop whose server answers when the test lets it.
class GemStoreTest : public testing::Test {
protected:
    GemStoreTest() {
        backend::RequestCaller::Make(played.app.world, backend::NetworkAPI::On(server / "gems"));
        played.app.world.Build("Shop", [this](engine::Scene& scene) {
            store = &AddGemStore(ui::Page(scene, "Shop", engine::Canvas::kLandscape));
        });
    }
    Child Choose(const std::string& uuid) {
        const Child child = std::make_shared<backend::ChildProfile>();
        child->uuid = uuid;
        child->gems = 10;
        player.InitializeItemBank(child);
        player.InitializePlayerData();
        return child;
    }
    void Buy() {
        store->RequestBuyItem({.ItemID = "Adv-LL222022bf",
                               .ItemName = "Adventure.SleeplessWhale",
                               .ItemType = "adventure",
                               .Cost = 6,
                               .OnBuy = [this](auto&, int cost) { paid += cost; },
                               .OnFail = [this](auto&) { ++fails; }});
        played.Tap("Buy");
    }
    void Answer(int status) {
        answer.set_value({.status = status, .body = "{}"});
        played.WaitUntil([this] { return paid + fails > 0; }, 10);
    }

    std::promise<engine::TestServer::Reply> answer;
    std::shared_future<engine::TestServer::Reply> reply = answer.get_future().share();
    std::string sent;
    engine::TestServer server{[this](const engine::TestServer::Request& request) {
        sent = request.body;
        return reply.get();
    }};
    foundation::PlayedApp played;
    backend::PlayerDataController& player = played.app.world.System<backend::PlayerDataController>();
    GemStoreManager* store = nullptr;
    int paid = 0, fails = 0;
};

TEST_F(GemStoreTest, WhoHasBoughtPays) {
    const Child child = Choose("c-1");
    Buy();
    EXPECT_EQ(child->gems, 10);  // until the server has agreed
    EXPECT_TRUE(played.WaitFor("Waiting", 1));
    Answer(200);
    EXPECT_EQ(sent,
              R"({"uuid":"c-1","currency":"trophies","type":"adventure","transaction_id":"Adv-LL222022bf","cost":6})");
    EXPECT_EQ(child->gems, 4);
    EXPECT_EQ(paid, 6);
}

TEST_F(GemStoreTest, WhoPlaysByThenPaysNothing) {
    Choose("c-1");
    Buy();
    const Child other = Choose("c-2");
    Answer(200);
    EXPECT_EQ(other->gems, 10);
    EXPECT_FALSE(player.items.IsOwned("Adv-LL222022bf"));
    const auto unsent = player.sender.GetUnsent(ProgressSender::Kind::Stats, "c-1");
    EXPECT_TRUE(unsent.ContainsKey(StatIDs::BuyItem("Adv-LL222022bf")));
}

TEST_F(GemStoreTest, ARefusalCostsNothingAndTheChildHearsSo) {
    const Child child = Choose("c-1");
    Buy();
    Answer(500);
    EXPECT_EQ(child->gems, 10);
    EXPECT_EQ(fails, 1);
    EXPECT_EQ(paid, 0);
    EXPECT_TRUE(played.screen.Reads("You still have all your gems."));
    played.Tap("ComeBack");
    played.Wait(1);
    EXPECT_FALSE(played.screen.Reads("You still have all your gems."));
    EXPECT_EQ(fails, 1);
    Buy();
    EXPECT_TRUE(played.WaitUntil([this] { return fails == 2; })) << "it can be tried again";
}

}  // namespace
}  // namespace hub
