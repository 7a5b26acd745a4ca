#include "backend/administration/Crc_Api_handler.h"

#include "backend/tests/TestBackend.h"
#include "engine/data/Preferences.h"
#include "homeserver/tests/Client.h"

namespace backend {
namespace {

class Crc_Api_handlerTest : public TestBackend {
protected:
    Crc_Api_handlerTest() {
        Write("curriculum/a.json", R"({"curriculum":{"crc_id":"a"}})");
        Write("curriculum/b.json", R"({"curriculum":{"crc_id":"b"}})");
        const std::string address = wire / "";
        trees.server = address.substr(0, address.size() - 1);
        trees.admin_username = "ada@home.org";
        trees.admin_password = "blue whale";
        trees.OnAdminLogged.Add([this] { happened += "signed in;"; });
        trees.OnTreesReturned.Add([this](const std::string& reply) { happened += reply + ";"; });
        trees.OnTreeReturned.Add([this](const std::string& reply) { happened += reply + ";"; });
        SignUp();
        for (const char* key : {"access", "refresh"}) app.preferences.SetText(key, "the parent's");
    }
    /// Any parent may look after the family server's trees.
    void SignUp() {
        const homeserver::Client client(server.Port());
        const std::string email = "email=ada@home.org&";
        client.Send("POST", "/api/users/api-register_v1/",
                    email + "password1=blue+whale&password2=blue+whale&user_type=p&terms_accepted=true");
        client.Send("POST", "/api/users/api-login/", email + "app_code=" + LastCode());
    }
    std::string Await() {
        FramesUntil([this] { return !web.Busy(); });
        return std::exchange(happened, "");
    }

    Crc_Api_handler& trees = app.world.ActiveScene().Add("trees").Add<Crc_Api_handler>();
    std::string happened;
};

TEST_F(Crc_Api_handlerTest, LooksAfterTreesBesideTheParent) {
    trees.GetAllCRCtrees();
    EXPECT_EQ(Await(), "") << "nobody is signed in";
    log.Take();

    trees.LoginCRCuser();
    EXPECT_EQ(Await(), "signed in;");
    EXPECT_EQ(trees.admin.email, "ada@home.org");
    trees.GetAllCRCtrees();
    EXPECT_EQ(Await(), R"([{"id":1,"crc_id":"a"},{"id":2,"crc_id":"b"}];)");
    trees.GetTree("1");
    EXPECT_EQ(Await(), R"({"curriculum":{"crc_id":"b"}};)") << "the address names the tree";
    trees.crc_api_getone = "/api/curriculum-tree/get-tree/?tree_id=language";
    trees.GetTree("1");
    EXPECT_EQ(Await(), R"({"curriculum":{"crc_id":"a"}};)");
    TakeRequests();
    trees.SubmitTreeReq("{}");
    Await();
    EXPECT_EQ(TakeRequests().at(0).body, "{}");

    for (const char* key : {"access", "refresh"}) EXPECT_EQ(app.preferences.GetText(key), "the parent's");
    for (const std::string& line : log.Take())
        for (const std::string& secret : {trees.admin.access, trees.admin.refresh, trees.admin.email})
            EXPECT_EQ(line.find(secret), std::string::npos) << line;
}

TEST_F(Crc_Api_handlerTest, RenewsItsTokenUntilThatFails) {
    trees.LoginCRCuser();
    Await();
    TakeRequests();
    const auto wait = [this](double seconds) {
        app.world.Frame(seconds);
        Await();
        std::string sent;
        for (const Request& request : TakeRequests()) sent += request.method + " " + request.target + ";";
        return sent;
    };
    EXPECT_EQ(wait(2990), "");
    EXPECT_EQ(wait(10), "POST /api/token/refresh/;");
    EXPECT_EQ(wait(3000), "POST /api/token/refresh/;");
    FailNext({Refusal()});
    EXPECT_EQ(wait(3000), "POST /api/token/refresh/;");
    EXPECT_EQ(wait(3000), "");
}

TEST_F(Crc_Api_handlerTest, AFailureIsALineInTheLogAndNothingMore) {
    for (const Reply& failure : {Refusal(), HangUp(), Nonsense()}) {
        FailNext({failure});
        log.Take();
        trees.LoginCRCuser();
        EXPECT_EQ(Await(), "");
        EXPECT_EQ(log.Take(engine::LogLevel::Error).size(), 1u);
    }
}

}  // namespace
}  // namespace backend
