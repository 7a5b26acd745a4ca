#include "conversation_sdk/voice/hearing/VADModelLoader.h"

#include "conversation_sdk/core/KivoSDKException.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"

namespace kivo {

std::string VADModelLoader::LoadModel() {
    auto model = engine::Files().Read(engine::Folders::Find("").content / "Kivo/silero_vad.onnx");
    if (!model) throw KivoSDKException("VAD model asset not found");
    return *std::move(model);
}

}  // namespace kivo
