#pragma once

#include <cmath>
#include <mutex>
#include <string>
#include <utility>

#include "engine/data/Base64.h"
#include "homeserver/conversation/Answerer.h"

namespace voicehost {

/// A host who says hello to every child by name, hums a while whatever he hears, and decides as he is told.
class Hummer final : public homeserver::Answerer {
public:
    explicit Hummer(int halfSeconds = 4) : halfSeconds_(halfSeconds) {}

    std::unique_ptr<homeserver::Turn> Begin(const homeserver::TurnStart& start, homeserver::Say say) override {
        const std::lock_guard lock(mutex_);
        asked_ += (start.spoken ? "voice:" : "") + start.component.substr(start.component.rfind('.') + 1) + " ";
        const std::string decision = start.spoken ? std::exchange(decision_, "") : "";
        const std::string name = start.userName.empty() ? "" : ", " + start.userName;
        return std::make_unique<Hum>(std::move(say), "Hello" + name + "!", decision, halfSeconds_);
    }
    void Decide(const std::string& decision) {
        const std::lock_guard lock(mutex_);
        decision_ = decision;
    }
    std::string Asked() {
        const std::lock_guard lock(mutex_);
        return asked_;
    }

private:
    class Hum final : public homeserver::Turn {
    public:
        Hum(homeserver::Say say, std::string text, std::string decision, int halfSeconds)
            : say_(std::move(say)), text_(std::move(text)), decision_(std::move(decision)), halfSeconds_(halfSeconds) {}
        void Hear(std::string_view) override {}
        void Answer() override {
            constexpr int kHalfSecond = 22050;
            std::string sound;
            for (int i = 0; i < halfSeconds_ * kHalfSecond; ++i) {
                const auto sample = std::int16_t(9000 * std::sin(i * 0.04));
                sound += {char(sample & 0xff), char(sample >> 8)};
            }
            const homeserver::Json source = "interaction";
            say_({{"type", "text"}, {"source_name", source}, {"text", text_}});
            say_({{"type", "audio"}, {"source_name", source}, {"audio", engine::EncodeBase64(sound)}});
            say_({{"type", "audio"}, {"source_name", source}, {"audio", engine::EncodeBase64(sound.substr(0, 2))}});
            say_({{"type", "text_complete"}, {"source_name", source}});
            if (!decision_.empty()) say_({{"type", "string"}, {"source_name", decision_}, {"string", "yes"}});
            say_({{"type", "audio_complete"}, {"source_name", source}});
        }
        void Interrupt() override {}

    private:
        const homeserver::Say say_;
        const std::string text_, decision_;
        const int halfSeconds_;
    };

    const int halfSeconds_;
    std::mutex mutex_;
    std::string asked_, decision_;
};

}  // namespace voicehost
