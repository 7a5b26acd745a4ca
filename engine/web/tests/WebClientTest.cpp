#include "engine/web/WebClient.h"

#include <gtest/gtest.h>

#include <chrono>
#include <future>
#include <thread>

#include "engine/core/tests/LogLines.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/tests/TemporaryFolder.h"
#include "engine/draw/Image.h"
#include "engine/sound/OggEncoder.h"
#include "engine/sound/SoundClip.h"
#include "engine/web/Address.h"
#include "engine/web/tests/TestServer.h"

namespace engine {
namespace {

using Kind = WebResult::Kind;
using Reply = TestServer::Reply;
using Request = TestServer::Request;

class WebClientTest : public testing::Test {
protected:
    /// Ticks as the frame loop does, until the condition holds.
    template <class Condition>
    void TickUntil(Condition condition) {
        const auto giveUp = std::chrono::steady_clock::now() + std::chrono::minutes(1);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > giveUp) throw std::runtime_error("the condition never came true");
            web.Tick();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    }

    WebResult Fetch(WebRequest request) {
        int callbacks = 0;
        WebCall call = web.Send(std::move(request), [&](WebResult&) { ++callbacks; });
        TickUntil([&] { return call.Done(); });
        web.Tick();
        EXPECT_EQ(callbacks, 1);
        return std::move(call.Result());
    }

    // Handlers run on the server's threads and call what a test sets here before its first request.
    TestServer::Handler handler;
    TestServer server{[this](const Request& request) { return handler(request); }};
    TestServer otherServer{[this](const Request& request) { return handler(request); }};
    LogLines log;
    Files files;
    WebClient web{files};
};

TEST_F(WebClientTest, SendsRequestsAsDescribed) {
    handler = [](const Request& request) {
        return Reply{.body = request.method + " " + request.target + " " + request.Header("Content-Type") + " " +
                             request.body};
    };
    const std::string form = " application/x-www-form-urlencoded ", json = " application/json ";
    const std::string megabytes(3 << 20, 'x');
    const std::pair<WebRequest, std::string> cases[] = {
        {WebRequest::Get(server / "a?b=c%20d&e"), "GET /a?b=c%20d&e  "},
        {WebRequest::Get(server / "דג 1.png"), "GET /%D7%93%D7%92%201.png  "},
        {WebRequest::PostForm(server / "f", {{"z", "a&b=c+d %"}, {"a", "שלום"}, {"empty", ""}}),
         "POST /f" + form + "z=a%26b%3Dc%2Bd%20%25&a=%D7%A9%D7%9C%D7%95%D7%9D&empty="},
        {WebRequest::PostForm(server / "f", {}), "POST /f" + form},
        {WebRequest::PutForm(server / "f", {{"a", "1"}}), "PUT /f" + form + "a=1"},
        {WebRequest::PostJson(server / "j", "{\"a\":\"ש\"}"), "POST /j" + json + "{\"a\":\"ש\"}"},
        {WebRequest::PutJson(server / "j", megabytes), "PUT /j" + json + megabytes},
    };
    for (const auto& [request, expected] : cases) {
        const WebResult result = Fetch(request);
        EXPECT_EQ(result.kind, Kind::Success) << result.error;
        EXPECT_EQ(result.status, 200);
        EXPECT_TRUE(result.body == expected) << result.body.substr(0, 200);
    }
}

TEST_F(WebClientTest, SendsHeadersOnceAndOnlyThose) {
    Request received;
    handler = [&](const Request& request) {
        received = request;
        return Reply{};
    };
    WebRequest request = WebRequest::PostJson(server / "", "{}");
    request.SetHeader("content-type", "application/json; charset=utf-8");
    request.SetHeader("Authorization", "Bearer a\r\nInjected: yes");
    Fetch(request);
    EXPECT_EQ(received.Header("Content-Type"), "application/json; charset=utf-8");
    EXPECT_EQ(received.Header("Authorization"), "Bearer aInjected: yes");
    EXPECT_EQ(received.Header("Injected"), "");
}

TEST_F(WebClientTest, TellsTheFourEndingsApart) {
    handler = [](const Request& request) -> Reply {
        if (request.target == "/missing") return {.status = 404, .body = "Not exist"};
        if (request.target == "/cut")
            return {.promised = 10, .stream = [](const auto& write) { return write("half ") && false; }};
        if (request.target == "/loop") return {.status = 302, .headers = {{"Location", "/loop"}}};
        if (request.target == "/to-file") return {.status = 302, .headers = {{"Location", "file:///etc/hostname"}}};
        if (request.target == "/not-gzip") return {.body = "text", .headers = {{"Content-Encoding", "gzip"}}};
        return {.body = "fine"};
    };
    const TestServer untrusted([](const Request&) { return Reply{}; }, TestServer::Security::SelfSigned);
    const struct {
        std::string address;
        Kind kind;
        int status;
        std::string body;
    } cases[] = {
        {server / "", Kind::Success, 200, "fine"},          {server / "missing", Kind::HttpError, 404, "Not exist"},
        {server / "cut", Kind::ConnectionError, 0, ""},     {server / "loop", Kind::HttpError, 302, ""},
        {server / "to-file", Kind::ConnectionError, 0, ""}, {server / "not-gzip", Kind::DataError, 0, ""},
        {untrusted / "", Kind::ConnectionError, 0, ""},     {"http://127.0.0.1:1/", Kind::ConnectionError, 0, ""},
        {"ftp://127.0.0.1/", Kind::ConnectionError, 0, ""}, {"file:///no/such/file", Kind::ConnectionError, 0, ""},
        {"http://", Kind::ConnectionError, 0, ""},          {"", Kind::ConnectionError, 0, ""},
    };
    for (const auto& expected : cases) {
        const WebResult result = Fetch(WebRequest::Get(expected.address));
        EXPECT_EQ(result.kind, expected.kind) << expected.address;
        EXPECT_EQ(result.status, expected.status) << expected.address;
        EXPECT_EQ(result.body, expected.body) << expected.address;
        EXPECT_EQ(result.error.empty(), result.Ok()) << expected.address;
    }
    EXPECT_NE(Fetch(WebRequest::Get(untrusted / "")).error.find("certificate"), std::string::npos);
}

TEST_F(WebClientTest, DecodesReplies) {
    const auto packed = [](const auto& bytes) { return std::string(bytes.begin(), bytes.end()); };
    std::string body;
    handler = [&](const Request&) { return Reply{.body = body}; };

    WebRequest json = WebRequest::Get(server / "");
    json.DecodeWith(ParseJson);
    body = R"({"a":[1,2]})";
    EXPECT_EQ(Fetch(json).Decoded<Json>()["a"][1], 2);

    WebRequest picture = WebRequest::Get(server / "");
    picture.DecodeWith(DecodeImage);
    body = packed(EncodePng(Image(3, 2)));
    EXPECT_EQ(Fetch(picture).Decoded<Image>().width, 3);

    WebRequest sound = WebRequest::Get(server / "");
    sound.DecodeSound();
    body = packed(EncodeOgg(std::vector<SoundFrame>(1000), 44100, 0));
    EXPECT_EQ(Fetch(sound).Decoded<std::shared_ptr<const SoundClip>>()->Frames(), 1000);

    WebRequest throwing = WebRequest::Get(server / "");
    throwing.DecodeWith([](std::string_view) -> std::optional<int> { throw std::bad_alloc(); });
    body = "none of these";
    for (const WebRequest& request : {json, picture, sound, throwing}) {
        const WebResult result = Fetch(request);
        EXPECT_EQ(result.kind, Kind::DataError);
        EXPECT_EQ(result.Text(), body);
    }
}

TEST_F(WebClientTest, SavesRepliesAndReadsFiles) {
    handler = [](const Request& request) {
        return Reply{.status = request.target == "/refused" ? 500 : 200, .body = "a file"};
    };
    const TemporaryFolder folder;
    const auto fetchTo = [&](const std::string& address, const std::filesystem::path& path) {
        WebRequest request = WebRequest::Get(address);
        request.saveAs = path;
        return Fetch(request).kind;
    };
    const auto path = folder / "new folder/50% off?.txt";
    EXPECT_EQ(fetchTo(server / "refused", path), Kind::HttpError);
    EXPECT_FALSE(files.Exists(path));
    EXPECT_EQ(fetchTo(server / "", path), Kind::Success);
    EXPECT_EQ(files.Read(path), "a file");

    EXPECT_EQ(Fetch(WebRequest::Get("file://" + path.string())).body, "a file");
    const auto encoded = folder / "new%20folder/50%25%20off%3F.txt";
    EXPECT_EQ(fetchTo("file://" + encoded.string(), folder / "copy"), Kind::Success);
    EXPECT_EQ(files.Read(folder / "copy"), "a file");
    EXPECT_EQ(fetchTo(server / "", folder / "copy/below a file"), Kind::DataError);
}

TEST_F(WebClientTest, GivesUpAfterTheTimeOutOnly) {
    std::promise<void> end;
    handler = [ended = end.get_future().share()](const Request&) {
        ended.wait();
        return Reply{.body = "late"};
    };
    WebRequest impatient = WebRequest::Get(server / "");
    impatient.timeoutSeconds = 0.05;
    const WebCall patient = web.Send(WebRequest::Get(server / ""));
    EXPECT_EQ(Fetch(impatient).kind, Kind::ConnectionError);
    EXPECT_FALSE(patient.Done());
    end.set_value();
    TickUntil([&] { return patient.Done(); });
}

TEST_F(WebClientTest, AServerThatFallsSilentCountsAsLost) {
    std::promise<void> end;
    handler = [ended = end.get_future().share()](const Request& request) {
        if (request.target == "/silent") ended.wait();
        const auto trickle = [](const auto& write) {
            for (int i = 0; i < 12; ++i) {
                write("a");
                std::this_thread::sleep_for(std::chrono::milliseconds(200));
            }
            return true;
        };
        return Reply{.promised = 12, .stream = trickle};
    };
    const auto fetch = [&](const char* path) {
        WebRequest request = WebRequest::Get(server / path);
        request.stillSeconds = 2;
        return Fetch(request);
    };
    EXPECT_EQ(fetch("slow").body, "aaaaaaaaaaaa");
    EXPECT_EQ(fetch("silent").kind, Kind::ConnectionError);
    end.set_value();
}

TEST_F(WebClientTest, TellsTheProgressOfASlowReply) {
    std::promise<void> goOn;
    handler = [released = goOn.get_future().share()](const Request&) {
        const auto stream = [released](const auto& write) {
            write("01234");
            released.wait();
            return write("56789");
        };
        return Reply{.promised = 10, .stream = stream};
    };
    WebCall call = web.Send(WebRequest::Get(server / ""));
    EXPECT_EQ(call.Progress(), 0);
    TickUntil([&] { return call.Progress() > 0; });
    EXPECT_EQ(call.Progress(), 0.5f);
    EXPECT_TRUE(web.Busy());
    EXPECT_FALSE(call.Done());
    goOn.set_value();
    TickUntil([&] { return call.Done(); });
    EXPECT_EQ(call.Progress(), 1);
    EXPECT_EQ(call.Result().body, "0123456789");
}

TEST_F(WebClientTest, ReleasesAnAbandonedRequestAtOnce) {
    std::promise<void> hungUp;
    handler = [&](const Request&) {
        const auto trickle = [&](const auto& write) {
            write("x");
            while (write("")) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            hungUp.set_value();
            return false;
        };
        return Reply{.promised = 1 << 30, .stream = trickle};
    };
    const auto captured = std::make_shared<int>();
    int callbacks = 0;
    const auto count = [&callbacks, captured](WebResult&) { ++callbacks; };
    {
        const WebCall dropped = web.Send(WebRequest::Get(server / "slow"), count);
        TickUntil([&] { return dropped.Progress() > 0; });
        EXPECT_TRUE(web.Busy());
    }
    EXPECT_EQ(captured.use_count(), 2) << "only `count` may hold it still";
    EXPECT_FALSE(web.Busy());
    EXPECT_EQ(hungUp.get_future().wait_for(std::chrono::minutes(1)), std::future_status::ready);

    WebCall second;
    const WebCall first = web.Send(WebRequest::Get("file://a"), [&](WebResult&) { second.Cancel(); });
    second = web.Send(WebRequest::Get("file://b"), count);
    TickUntil([&] { return first.Done(); });
    Fetch(WebRequest::Get("file://c"));
    EXPECT_EQ(callbacks, 0);
}

TEST_F(WebClientTest, CallbacksMayDropTheirCallSendAnewAndThrow) {
    handler = [](const Request& request) { return Reply{.body = request.target}; };
    std::string replies;
    WebCall call;
    call = web.Send(WebRequest::Get(server / "1"), [&](WebResult& first) {
        call = web.Send(WebRequest::Get(server / "2"), [&](WebResult& second) {
            call.Cancel();
            replies += second.body;
        });
        replies += first.body;
    });
    TickUntil([&] { return replies == "/1/2"; });

    const auto throwing = [&](WebResult&) {
        replies += "!";
        throw std::runtime_error("a mistake in a callback");
    };
    const WebCall calls[] = {web.Send(WebRequest::Get("file://x"), throwing),
                             web.Send(WebRequest::Get("file://y"), throwing)};
    while (replies != "/1/2!!") try {
            web.Tick();
        } catch (const std::runtime_error&) {
        }
    web.Tick();
    EXPECT_EQ(replies, "/1/2!!");
}

TEST_F(WebClientTest, KeepsKeysAndBodiesFromOtherHosts) {
    const auto describe = [](const Request& request) {
        return Reply{.body = request.method + " key=" + request.Header("X-Key") + " " + request.body};
    };
    handler = [&](const Request& request) {
        const auto& target = request.target;  // such as "/303/home"
        if (target == "/end") return describe(request);
        const std::string next = target.ends_with("home") ? "/end" : otherServer / "end";
        return Reply{.status = std::stoi(target.substr(1)), .headers = {{"Location", next}}};
    };
    using Method = WebRequest::Method;
    const struct {
        Method method;
        std::string path;
        std::string reply;
    } cases[] = {
        {Method::Get, "301/home", "GET key=secret "},      {Method::Get, "301/away", "GET key= "},
        {Method::Post, "303/home", "GET key=secret "},     {Method::Post, "303/away", "GET key= "},
        {Method::Post, "307/home", "POST key=secret pin"}, {Method::Post, "307/away", ""},
        {Method::Put, "301/home", "PUT key=secret pin"},   {Method::Put, "308/away", ""},
    };
    for (const auto& expected : cases) {
        WebRequest request{.method = expected.method, .address = server / expected.path};
        if (request.method != Method::Get) request.body = "pin";
        request.SetHeader("X-Key", "secret");
        const WebResult result = Fetch(request);
        EXPECT_EQ(result.body, expected.reply) << expected.path;
        EXPECT_EQ(result.kind, expected.reply.empty() ? Kind::HttpError : Kind::Success) << expected.path;
    }
}

TEST_F(WebClientTest, KeepsItsConnectionForTheNextRequest) {
    handler = [](const Request& request) { return Reply{.body = std::to_string(request.clientPort)}; };
    const std::string port = Fetch(WebRequest::Get(server / "")).body;
    EXPECT_EQ(Fetch(WebRequest::PostForm(server / "", {{"a", "b"}})).body, port);
}

TEST_F(WebClientTest, LogsNothingSecret) {
    handler = [](const Request&) { return Reply{.status = 401, .body = "secret"}; };
    WebRequest request = WebRequest::PostForm(server / "login?code=secret", {{"password", "secret"}});
    request.SetHeader("Authorization", "Bearer secret");
    request.address.insert(request.address.find("127"), "secret:secret@");
    Fetch(request);
    const auto lines = log.Take();
    ASSERT_EQ(lines.size(), 1);
    EXPECT_NE(lines[0].find("/login failed: HTTP status 401"), std::string::npos) << lines[0];
    EXPECT_EQ(lines[0].find("secret"), std::string::npos) << lines[0];
}

TEST(Address, AnEncryptedOneLeadsToNoOther) {
    EXPECT_TRUE(LosesEncryption("https://a/", "http://a/"));
    EXPECT_TRUE(LosesEncryption("HTTPS://a/", "http://a/"));
    EXPECT_FALSE(LosesEncryption("https://a/", "HTTPS://b/"));
    EXPECT_FALSE(LosesEncryption("http://a/", "http://b/"));
    EXPECT_FALSE(LosesEncryption("http://a/", "https://a/"));
}

TEST(WebResult, GivesItsTextAsUtf8WhateverTheServerSent) {
    const WebResult result{.body = "שלום \xff!"};
    EXPECT_EQ(result.Text(), "שלום \uFFFD!");
}

}  // namespace
}  // namespace engine
