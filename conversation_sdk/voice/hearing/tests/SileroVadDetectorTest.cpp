#include "conversation_sdk/voice/hearing/SileroVadDetector.h"

#include <gtest/gtest.h>

#include "conversation_sdk/voice/hearing/VADModelLoader.h"
#include "conversation_sdk/voice/hearing/tests/Recording.h"

namespace kivo {

TEST(SileroVadDetector, CutsARecordingAtItsPauses) {
    struct Heard {
        std::size_t windows;
        float probability;
    };
    using Offsets = std::vector<std::pair<std::int64_t, std::int64_t>>;  // in windows
    const struct {
        const char* name;
        float longest;
        std::vector<Heard> heard;
        Offsets speech;
    } cases[] = {
        {"silence", 99, {{20, .1f}}, {}},
        {"a word", 99, {{5, .1f}, {10, .9f}, {9, .1f}}, {{5, 15}}},
        {"too short", 99, {{5, .1f}, {6, .9f}, {9, .1f}}, {}},
        {"to the end", 99, {{5, .1f}, {10, .9f}}, {{5, 15}}},
        {"a short pause", 99, {{10, .9f}, {3, .1f}, {10, .9f}, {9, .1f}}, {{0, 23}}},
        {"a long pause", 99, {{10, .9f}, {6, .1f}, {10, .9f}, {9, .1f}}, {{0, 10}, {16, 26}}},
        {"neither speech nor silence", 99, {{10, .9f}, {20, .45f}, {10, .9f}, {9, .1f}}, {{0, 40}}},
        {"too long", 1, {{100, .9f}}, {{0, 31}, {32, 63}, {64, 95}}},
    };
    for (const auto& c : cases) {
        std::vector<float> probabilities;
        for (const Heard& heard : c.heard) probabilities.insert(probabilities.end(), heard.windows, heard.probability);
        Offsets speech;
        for (const auto& segment :
             SileroVadDetector::FindSpeech(probabilities, std::int64_t(probabilities.size()) * 512,
                                           {.maxSpeechSeconds = c.longest, .speechPadMs = 0}))
            speech.emplace_back(segment.StartOffset / 512, segment.EndOffset / 512);
        EXPECT_EQ(speech, c.speech) << c.name;
    }
}

TEST(SileroVadDetector, FindsWords) {
    SileroVadDetector detector(VADModelLoader::LoadModel(), {});
    const auto speech =
        detector.GetSpeechSegmentList(Recording().Pause(1).Say({"friend"}).Pause(1).Say({"yellow"}).samples);
    ASSERT_EQ(speech.size(), 2u);
    EXPECT_NEAR(speech[0].StartSecond, 1, .15);
    EXPECT_GT(speech[1].StartSecond - speech[0].EndSecond, .7);
}

}  // namespace kivo
