#pragma once

#include <functional>
#include <string>

#include "engine/web/WebCall.h"

namespace engine {
class WebClient;
struct WebResult;
}  // namespace engine

namespace backend {

class TTSConverter;

/// Asks the speech service.
class TTSCommunicator final {
public:
    std::string address;  // of the service
    std::string apiKey;   // secret

    /// The reply comes with its sound, a TTSConverter::Clip; with a DataError when that can't be made.
    engine::WebCall PostToTTSService(engine::WebClient& web, const std::string& json, const TTSConverter& converter,
                                     const std::function<void(engine::WebResult&)>& onReply) const;
};

}  // namespace backend
