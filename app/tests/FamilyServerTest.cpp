#include "app/FamilyServer.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <unistd.h>

#include <fstream>
#include <set>

#include "homeserver/tests/Client.h"

namespace app {
namespace {

namespace fs = std::filesystem;

/// The programs that this one has started and that haven't ended.
std::set<pid_t> Children() {
    std::set<pid_t> children;
    for (const auto& process : fs::directory_iterator("/proc")) {
        std::ifstream status(process.path() / "stat");
        pid_t id = 0, parent = 0;
        std::string name, state;
        if (status >> id >> name >> state >> parent && parent == getpid() && state != "Z") children.insert(id);
    }
    return children;
}

TEST(FamilyServerTest, ComesBackWithTheSameDataAndAddressAndGoesForGood) {
    const fs::path data = fs::temp_directory_path() / ("quillmont-server-" + std::to_string(getpid()));
    const auto before = Children();
    {
        FamilyServer server(data, HOMESERVER_CONTENT);
        const std::string address = server.Address();
        const homeserver::Client client(std::stoi(address.substr(address.rfind(':') + 1)));
        const std::string form = "email=dana@home.org&password1=blue+whale&password2=blue+whale&terms_accepted=true";
        EXPECT_EQ(client.Send("POST", "/api/users/api-register_v1/", form).status, 200);

        for (const pid_t child : Children())
            if (!before.contains(child)) kill(child, SIGKILL);
        while (client.Get("/").status != 0) usleep(1000);
        while (client.Get("/").status == 0) usleep(1000);
        const std::string logIn = "email=dana@home.org&password=blue+whale";
        EXPECT_EQ(client.Send("POST", "/api/users/api-login/", logIn).status, 403) << "known, but not verified";
    }
    EXPECT_EQ(Children(), before);
    fs::remove_all(data);
}

}  // namespace
}  // namespace app
