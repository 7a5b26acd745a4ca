#include "backend/tests/TestBackend.h"

#include <chrono>
#include <fstream>
#include <thread>

#include "foundation/events/AppEventSystem.h"
#include "foundation/log/Logger.h"
#include "foundation/settings/GlobalSettings.h"
#include "homeserver/tests/Client.h"

namespace backend {

TestBackend::TestBackend()
    : server({.data = folder_ / "data", .content = folder_, .cheapPasswords = true, .log = serverLog_.Writer()}),
      caller([this]() -> RequestCaller& {
          const std::string address = wire / "";
          app.world.Provide(web);
          return RequestCaller::Make(app.world, NetworkAPI::On(address.substr(0, address.size() - 1)));
      }()) {}

TestBackend::~TestBackend() {
    foundation::GlobalSettings::Current() = {};
    foundation::AppEventSystem::Reset();
    foundation::Logger::Reset();
}

void TestBackend::Write(const std::string& name, const std::string& content) const {
    std::filesystem::create_directories((folder_ / name).parent_path());
    std::ofstream(folder_ / name) << content;
}

void TestBackend::SignUp(const std::string& name) {
    const std::string email = name + "@home.org";
    bool isDone = false;
    caller.RequestRegisterUser(email, "Blue&whale", "p", "False", "true", name, [&](bool) {
        caller.RequestLoginViaCode(email, LastCode(), [&](auto&) { isDone = true; });
    });
    FramesUntil([&] { return isDone; });
}

TestBackend::Reply TestBackend::HangUp() {
    return {.promised = 100, .stream = [](const auto&) { return false; }};
}

void TestBackend::FailNext(std::vector<Reply> replies) {
    std::lock_guard lock(mutex_);
    failures_.assign(replies.begin(), replies.end());
}

std::vector<TestBackend::Request> TestBackend::TakeRequests() {
    std::lock_guard lock(mutex_);
    return std::exchange(requests_, {});
}

TestBackend::Reply TestBackend::Forward(const Request& request) {
    homeserver::Client client(server.Port());
    {
        std::lock_guard lock(mutex_);
        requests_.push_back(request);
        if (!failures_.empty()) {
            const Reply failure = failures_.front();
            failures_.pop_front();
            return failure;
        }
    }
    const std::string token = request.Header("Authorization");
    if (token.starts_with("Bearer ")) client.token = token.substr(7);
    const auto answer = request.method == "GET" ? client.Get(request.target)
                                                : client.Send(request.method, request.target, request.body);
    return {.status = answer.status, .body = answer.body};
}

void TestBackend::Frame() {
    web.Tick();
    app.world.Frame(0.05);
}

void TestBackend::FramesUntil(const std::function<bool()>& condition) {
    const auto giveUp = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > giveUp) throw std::runtime_error("the condition never came true");
        Frame();
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
}

}  // namespace backend
