#include "bench/TalkBench.h"

#include <malloc.h>

#include <thread>

#include "bench/Samples.h"
#include "conversation_sdk/core/settings/LoadSettings.h"
#include "conversation_sdk/core/tests/Speaker.h"
#include "conversation_sdk/core/transport/HttpClientService.h"
#include "conversation_sdk/core/transport/WebSocketService.h"
#include "conversation_sdk/core/turns/ConversationTurns.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "homeserver/HomeServer.h"
#include "homeserver/conversation/Answerer.h"

namespace bench {
namespace {

constexpr int kLines = 300;
constexpr std::chrono::milliseconds kLongestSpeech(28'000);

/// Each line says when it was sent.
class Clockwork final : public homeserver::Answerer {
public:
    std::unique_ptr<homeserver::Turn> Begin(const homeserver::TurnStart&, homeserver::Say say) override {
        class ClockworkTurn final : public homeserver::Turn {
        public:
            explicit ClockworkTurn(homeserver::Say say) : say_(std::move(say)) {}
            void Hear(std::string_view) override {}
            void Answer() override {
                const std::string sound(5000, 'A');  // 0.3 s of it
                for (int line = 0; line < kLines; ++line) {
                    std::this_thread::sleep_for(std::chrono::milliseconds(10));
                    say_({{"type", "text"},
                          {"audio", sound},
                          {"text", std::to_string(Clock::now().time_since_epoch().count())}});
                }
            }
            void Interrupt() override {}

        private:
            const homeserver::Say say_;
        };
        return std::make_unique<ClockworkTurn>(std::move(say));
    }
};

}  // namespace

void MeasureTalk(const std::filesystem::path& data) {
    const auto former = engine::SetLogTarget([](engine::LogLevel, const std::string&) {});
    homeserver::HomeServer server({.data = data, .content = data, .answerer = std::make_shared<Clockwork>()});
    kivo::KivoSDKSettings settings{.host = server.Address() + "/conversation", .defaultTimeoutSeconds = 40};
    kivo::ReadSettings(engine::Files().Read(data / "conversation.json").value(), settings);
    const kivo::Transports transports{
        .http = std::make_shared<kivo::HttpClientService>(settings.host, "", settings.defaultTimeoutSeconds),
        .webSocket = std::make_shared<kivo::WebSocketService>(settings.host, "")};
    kivo::KivoApiServiceV2 api(settings, transports);
    kivo::Authentication authentication(settings, api, transports, "");
    kivo::PlainProcessing processing;
    kivo::ConversationTurns turns(settings, api, transports, authentication, processing);

    Samples late;
    const auto note = [&](const kivo::ConversationResult& event) {
        if (event.Text.empty()) return;
        late.Add(SecondsSince(Clock::time_point(Clock::duration(std::stoll(event.Text)))));
    };
    turns.Text({.componentId = "room"}, note, {}, {});
    late.Print("A reply's line over HTTP");
    const auto speak = [](std::chrono::milliseconds length) {
        return kivo::VoiceTurn{"room", "", {}, std::make_shared<kivo::SpokenUtterance>(length)};
    };
    turns.VoiceOverWebSocket(speak(std::chrono::milliseconds(500)), note, {}, {});
    late.Print("The same over a WebSocket");

    const auto held = [] { return double(mallinfo2().uordblks + mallinfo2().hblkhd) / 1e6; };
    for (const bool isOverWebSocket : {false, true}) {
        const double before = held();
        double most = before;
        std::jthread watching([&](const std::stop_token& stop) {
            for (; !stop.stop_requested(); std::this_thread::sleep_for(std::chrono::milliseconds(20)))
                most = std::max(most, held());
        });
        if (isOverWebSocket)
            turns.VoiceOverWebSocket(speak(kLongestSpeech), {}, {}, {});
        else
            turns.Voice(speak(kLongestSpeech), {}, {}, {});
        watching = {};
        std::printf("%-28s %.2f MB, with the server's part\n",
                    isOverWebSocket ? "The same over a WebSocket" : "The longest turn over HTTP", most - before);
    }
    engine::SetLogTarget(former);
}

}  // namespace bench
