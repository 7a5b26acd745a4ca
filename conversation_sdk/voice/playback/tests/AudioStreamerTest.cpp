#include "conversation_sdk/voice/playback/AudioStreamer.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "conversation_sdk/core/threads/MainThreadDispatcher.h"
#include "conversation_sdk/voice/replies/InteractionProcessingService.h"
#include "engine/data/Base64.h"
#include "engine/data/Json.h"
#include "foundation/tests/PlayedApp.h"

namespace kivo {
namespace {

constexpr int rate = 44100;
constexpr double spoken = .9, pause = .3;  // seconds of each sentence, and after it

/// Three sentences, each a tone that swells and fades.
std::string Speech() {
    std::string pcm;
    for (int i = 0; i < int(3 * (spoken + pause) * rate); ++i) {
        const double time = std::fmod(double(i) / rate, spoken + pause);
        const double loudness = time < spoken ? std::min({1., time * 50, (spoken - time) * 50}) : 0;
        const auto sample = std::int16_t(12000 * loudness * std::sin(i * .05));
        pcm += {char(sample & 0xff), char(sample >> 8)};
    }
    return pcm;
}

std::string ToMp3(const std::string& pcm, const std::filesystem::path& folder) {
    std::ofstream(folder / "speech.raw", std::ios::binary) << pcm;
    const std::string files = "'" + (folder / "speech.raw").string() + "' '" + (folder / "speech.mp3").string() + "'";
    if (std::system(("lame --silent -r -s 44.1 --bitwidth 16 -m m -b 64 " + files + " 2>/dev/null").c_str()) != 0)
        throw std::runtime_error("lame has failed");
    std::ostringstream mp3;
    mp3 << std::ifstream(folder / "speech.mp3", std::ios::binary).rdbuf();
    return mp3.str();
}

std::vector<std::string> Pieces(const std::string& bytes, std::size_t length) {
    std::vector<std::string> pieces;
    for (std::size_t at = 0; at < bytes.size(); at += length) pieces.push_back(bytes.substr(at, length));
    return pieces;
}

/// An app in which somebody speaks.
struct Speaking {
    Speaking() : streamer(played.app.world.Persistent().Add("Streamer").Add<AudioStreamer>()) {
        played.app.sound.Listen();
        streamer.OnStartedPlayingSamples.Add([this] { told += "started "; });
        streamer.OnPlaybackComplete.Add([this] { told += "complete "; });
    }
    void Add(const std::string& piece) {
        const bool wasStreaming = streamer.IsStreaming();
        streamer.AddChunk(piece);
        if (!wasStreaming) streamer.Play();
    }
    void End() {
        streamer.SetEndOfStream();
        streamer.ForcePlayChunks();
    }
    void Step() {
        played.app.Step();
        for (const engine::SoundFrame frame : played.app.sound.Mixed()) heard.push_back(frame.left);
    }
    double Now() const { return double(heard.size()) / engine::SoundMixer::rate; }
    /// When each tone begins, in seconds.
    std::vector<double> Beginnings() const {
        std::vector<double> beginnings;
        std::size_t last = 0;
        for (std::size_t i = 0; i < heard.size(); ++i) {
            if (std::abs(heard[i]) < .02f) continue;
            if (last == 0 || i - last > engine::SoundMixer::rate / 10)
                beginnings.push_back(double(i) / engine::SoundMixer::rate);
            last = i;
        }
        return beginnings;
    }
    float LargestStep() const {
        float largest = 0;
        for (std::size_t i = 1; i < heard.size(); ++i) largest = std::max(largest, std::abs(heard[i] - heard[i - 1]));
        return largest;
    }

    foundation::PlayedApp played;
    AudioStreamer& streamer;
    std::vector<float> heard;
    std::string told;
};

constexpr float stepOfTheTone = .024f;  // between two samples; a click has more

}  // namespace

TEST(AudioStreamer, PlaysAReplyWithItsCaptions) {
    for (const std::string format : {"audio/pcm", "audio/mpeg"}) {
        SCOPED_TRACE(format);
        Speaking speaking;
        speaking.streamer.Init(format, 1);
        const std::string sound = format == "audio/pcm" ? Speech() : ToMp3(Speech(), speaking.played.app.folders.data);

        MainThreadDispatcher::Initialize();
        KivoSDKSettings settings;
        settings.captionsSettings.NumSegments = 1;
        InteractionProcessingService replies(settings);
        speaking.streamer.OnPlaybackTimeUpdate.Add([&](float time) { replies.AudioPlaybackTimeUpdate(time); });

        std::vector<std::string> lines;
        const auto add = [&](engine::Json line) {
            line["source_name"] = "interaction";
            lines.push_back(engine::WriteJson(line));
        };
        add({{"type", "text"}, {"text", "One. Two. Three"}});
        add({{"type", "text_complete"}});
        const std::string sentences[] = {"One.", "Two.", "Three"};
        for (const std::string& sentence : sentences) {
            engine::Json characters = engine::Json::array(), starts = characters, durations = characters;
            for (std::size_t i = 0; i < sentence.size(); ++i) {
                const int length = int((spoken + pause) * 1000 / double(sentence.size()));
                characters.push_back(sentence.substr(i, 1));
                starts.push_back(int(i) * length);
                durations.push_back(length);
            }
            add({{"type", "subtitles"},
                 {"characters", characters},
                 {"start_times_ms", starts},
                 {"durations_ms", durations}});
        }
        for (const std::string& piece : Pieces(sound, 5001))
            add({{"type", "audio"}, {"audio", engine::EncodeBase64(piece)}});
        add({{"type", "audio_complete"}});

        std::vector<std::pair<std::string, double>> captions;
        const auto hear = [&](const ConversationResult& event) {
            if (event.MessageType == MessageType::text_sentence_synced && !event.Text.empty())
                captions.emplace_back(event.Text, speaking.Now());
            if (!event.AudioData.empty()) speaking.Add(event.AudioData);
            if (event.IsEndOfStream) speaking.streamer.SetEndOfStream();
            if (event.MessageType == MessageType::audio_complete) speaking.streamer.ForcePlayChunks();
        };
        const Sequence<std::string> reply = [&, next = std::size_t(0)]() mutable -> std::optional<std::string> {
            if (next == lines.size()) return std::nullopt;
            return lines[next++];
        };
        replies.ProcessStreamedResponseFromString(reply, {}, hear, {}, "interaction", false);
        for (int i = 0; i < 300; ++i) speaking.Step();

        EXPECT_EQ(speaking.told, "started complete ");
        EXPECT_LT(speaking.LargestStep(), stepOfTheTone);
        const std::vector<double> tones = speaking.Beginnings();
        ASSERT_EQ(tones.size(), 3u);
        EXPECT_NEAR(tones[2] - tones[0], 2 * (spoken + pause), .01);
        ASSERT_EQ(captions.size(), 3u);
        for (std::size_t i = 0; i < 3; ++i) {
            EXPECT_EQ(captions[i].first, sentences[i]);
            EXPECT_NEAR(captions[i].second, tones[i], .1);
        }
    }
}

TEST(AudioStreamer, PlaysToTheLastSample) {
    Speaking speaking;
    speaking.streamer.Init("audio/pcm", 1);
    const std::string speech = Speech().substr(0, std::size_t(.5 * rate) * 2);  // ends in the middle of a tone
    speaking.Add(speech);
    for (int i = 0; i < 10; ++i) speaking.Step();
    EXPECT_EQ(speaking.told, "") << "one piece isn't enough to begin";
    speaking.End();
    const double began = speaking.Now();
    for (int i = 0; i < 60; ++i) speaking.Step();
    EXPECT_EQ(speaking.told, "started complete ");
    std::size_t last = speaking.heard.size();
    while (std::abs(speaking.heard[last - 1]) < .01f) --last;
    EXPECT_NEAR(double(last) / engine::SoundMixer::rate - began, .5, .003);
}

TEST(AudioStreamer, GoesOnWhereTheNetworkWasTooSlow) {
    Speaking speaking;
    speaking.streamer.Init("audio/pcm", 1);
    const std::vector<std::string> pieces = Pieces(Speech(), 8821);  // a tenth of a second, cut within a sample
    for (const std::string& piece : pieces) {
        speaking.Add(piece);
        for (int i = 0; i < 9; ++i) speaking.Step();  // .15 s
    }
    speaking.End();
    for (int i = 0; i < 60; ++i) speaking.Step();
    EXPECT_LT(speaking.LargestStep(), 2 * stepOfTheTone);
    EXPECT_EQ(speaking.told, "started complete ");
}

TEST(AudioStreamer, IsCutOffWithoutAClick) {
    Speaking speaking;
    speaking.streamer.Init("audio/pcm", 1);
    for (const std::string& piece : Pieces(Speech(), 30000)) speaking.Add(piece);
    for (int i = 0; i < 30; ++i) speaking.Step();
    speaking.streamer.Flush();
    EXPECT_FALSE(speaking.streamer.IsStreaming());
    for (int i = 0; i < 10; ++i) speaking.Step();
    EXPECT_LT(speaking.LargestStep(), stepOfTheTone);
    EXPECT_LT(std::abs(speaking.heard.back()), .001f);
    EXPECT_EQ(speaking.told, "started complete ");

    speaking.told.clear();
    speaking.Add("");
    for (const std::string& piece : Pieces(Speech(), 30000)) speaking.Add(piece);
    speaking.Step();
    speaking.Step();
    EXPECT_EQ(speaking.told, "started ");
}

}  // namespace kivo
