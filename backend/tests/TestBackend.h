#pragma once

#include <gtest/gtest.h>

#include <deque>
#include <filesystem>
#include <functional>
#include <mutex>
#include <string>
#include <vector>

#include "backend/requests/RequestCaller.h"
#include "engine/core/tests/LogLines.h"
#include "engine/web/WebClient.h"
#include "engine/web/tests/TestServer.h"
#include "foundation/tests/TestApp.h"
#include "homeserver/HomeServer.h"
#include "homeserver/http/Trouble.h"
#include "homeserver/tests/ServerLog.h"

namespace backend {

/// An app that talks to a family server over a wire on which the test listens in, and which fails on purpose.
class TestBackend : public testing::Test {
protected:
    using Request = engine::TestServer::Request;
    using Reply = engine::TestServer::Reply;

    TestBackend();
    ~TestBackend() override;

    /// A file of the server.
    void Write(const std::string& name, const std::string& content) const;
    /// What the server has mailed last.
    std::string LastCode() { return serverLog_.LastCode(); }
    /// Registers dana@home.org for "dana", who has then logged in on this device.
    void SignUp(const std::string& name);

    /// These answer the next requests in the server's place.
    void FailNext(std::vector<Reply> replies);
    static Reply Refusal() { return {.status = 500, .body = "Oh dear"}; }
    static Reply Nonsense() { return {.body = "<html>Welcome to this hotel's network!</html>"}; }
    static Reply HangUp();
    /// The requests since the last call.
    std::vector<Request> TakeRequests();

    void Frame();
    void FramesUntil(const std::function<bool()>& condition);

    engine::LogLines log;
    foundation::TestApp app;

private:
    Reply Forward(const Request& request);

    const std::filesystem::path folder_ = app.folders.data / "server";
    homeserver::ServerLog serverLog_;
    std::mutex mutex_;  // the servers have threads of their own
    std::deque<Reply> failures_;
    std::vector<Request> requests_;

protected:
    homeserver::HomeServer server;
    engine::TestServer wire{[this](const Request& request) { return Forward(request); }};
    engine::WebClient web{app.files};
    RequestCaller& caller;
};

}  // namespace backend
