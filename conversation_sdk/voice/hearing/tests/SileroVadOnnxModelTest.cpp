#include "conversation_sdk/voice/hearing/SileroVadOnnxModel.h"

#include <gtest/gtest.h>

#include "conversation_sdk/voice/hearing/VADModelLoader.h"

namespace kivo {

TEST(SileroVadOnnxModel, RefusesWhatItCannotTake) {
    SileroVadOnnxModel model(VADModelLoader::LoadModel());
    const struct {
        std::size_t rows, samples;
        int rate;
        const char* message;
    } cases[] = {
        {1, 513, 16000,
         "Provided number of samples is 513 (Supported values: 256 for 8000 sample rate, 512 for 16000)"},
        {1, 511, 16000, "Input audio is too short"},
        {1, 512, 44100, "Only supports sample rates 8000, 16000 (or multiples of 16000)"},
        {3, 512, 16000, "Incorrect audio data dimension: 512"},
    };
    for (const auto& c : cases) {
        try {
            model.Call(SileroVadOnnxModel::Rows(c.rows, std::vector<float>(c.samples)), c.rate);
            ADD_FAILURE() << c.message;
        } catch (const std::invalid_argument& error) {
            EXPECT_STREQ(error.what(), c.message);
        }
    }
}

TEST(SileroVadOnnxModel, TakesEveryKindOfRecording) {
    SileroVadOnnxModel model(VADModelLoader::LoadModel());
    const float once = model.Call({std::vector<float>(512)}, 16000).front();
    EXPECT_LT(once, .25f);
    EXPECT_EQ(model.Call({std::vector<float>(256)}, 8000).size(), 1u);
    EXPECT_EQ(model.Call({std::vector<float>(512), std::vector<float>(512)}, 16000).size(), 2u);
    EXPECT_EQ(model.Call({std::vector<float>(1536)}, 48000).front(), once) << "it remembers another recording";
}

TEST(SileroVadOnnxModel, IsNoModelWithoutItsBytes) {
    EXPECT_THROW(SileroVadOnnxModel("no model").Call({std::vector<float>(512)}, 16000), std::runtime_error);
}

}  // namespace kivo
