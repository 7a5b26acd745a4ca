#include "backend/speech/TTSCommunicator.h"

#include "backend/speech/TTSConverter.h"
#include "engine/web/WebClient.h"

namespace backend {

engine::WebCall TTSCommunicator::PostToTTSService(engine::WebClient& web, const std::string& json,
                                                  const TTSConverter& converter,
                                                  const std::function<void(engine::WebResult&)>& onReply) const {
    auto request = engine::WebRequest::PostJson(address + "/v1/text:synthesize", json);
    request.SetHeader("X-Goog-Api-Key", apiKey);
    request.SetHeader("Content-Type", "application/json; charset=utf-8");
    request.DecodeWith([converter](std::string_view reply) { return converter.ConvertRawToClip(reply); });
    return web.Send(std::move(request), onReply);
}

}  // namespace backend
