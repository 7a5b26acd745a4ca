#include <chrono>
#include <thread>

#include "homeserver/http/Trouble.h"
#include "homeserver/tests/TestFamily.h"

namespace homeserver {
namespace {

using Kind = Trouble::Kind;

class TroubleTest : public TestFamily {
protected:
    Answer GetSettings() const { return client_->Get("/api/setting_manager/api-get-settings/"); }
};

TEST_F(TroubleTest, EachKindHasItsOwnReply) {
    const struct {
        Kind kind;
        int status;
        const char* words;
    } cases[] = {
        {Kind::ServerError, 500, "Something went wrong"},
        {Kind::RefusedToken, 401, "token"},
        {Kind::UpdateRequired, 426, "update_required"},
        {Kind::HangUp, 0, ""},
        {Kind::CutReply, 0, ""},
    };
    client_->token = "any";
    for (const auto& each : cases) {
        server_->Begin({.kind = each.kind, .times = 1});
        const Answer answer = GetSettings();
        EXPECT_EQ(answer.status, each.status);
        EXPECT_NE(answer.body.find(each.words), std::string::npos) << answer.body;
        EXPECT_EQ(GetSettings().status, 200) << "only once";
    }
}

TEST_F(TroubleTest, OnlyMatchingRequestsSufferUntilItEnds) {
    server_->Begin({.kind = Kind::ServerError, .path = "setting_manager"});
    server_->Begin({.kind = Kind::RefusedToken});
    EXPECT_EQ(GetSettings().status, 500);
    EXPECT_EQ(GetSettings().status, 500);
    EXPECT_EQ(client_->Get("/").status, 200) << "another path, and no token to refuse";
    server_->EndTroubles();
    EXPECT_EQ(GetSettings().status, 200);
}

TEST_F(TroubleTest, ARequestWithoutAnswerWaitsUntilTheTroublesEnd) {
    server_->Begin({.kind = Kind::NoAnswer});
    std::atomic<bool> ended = false;
    std::thread waiting([&] {
        EXPECT_EQ(GetSettings().status, 0);
        EXPECT_TRUE(ended);
    });
    while (LastAfter("GET ").empty()) std::this_thread::yield();
    ended = true;
    server_->EndTroubles();
    waiting.join();
}

TEST_F(TroubleTest, ASlowReplyIsLateAndComplete) {
    Write("public/big.csv", std::string(1000, 'x'));
    server_->Begin({.kind = Kind::Slow, .delay = 20, .bytesPerSecond = 20'000});
    const auto before = std::chrono::steady_clock::now();
    EXPECT_EQ(client_->Get("/big.csv").body.size(), 1000u);
    EXPECT_GE(std::chrono::steady_clock::now() - before, std::chrono::milliseconds(60));
}

TEST(TroubleLineTest, ReadsAllThatALineCanSay) {
    const Trouble trouble = Trouble::Parse("slow delay=300 rate=20000 path=Translations times=2");
    EXPECT_EQ(trouble.kind, Kind::Slow);
    EXPECT_EQ(trouble.delay, 300);
    EXPECT_EQ(trouble.bytesPerSecond, 20'000);
    EXPECT_EQ(trouble.path, "Translations");
    EXPECT_EQ(trouble.times, 2);
    for (const char* line : {"", "sloow", "slow dealy=3", "slow delay=x"})
        EXPECT_THROW(Trouble::Parse(line), std::invalid_argument) << line;
}

}  // namespace
}  // namespace homeserver
