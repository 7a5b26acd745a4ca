#include "conversation_sdk/voice/controllers/TurnFailure.h"

#include <string>

#include "conversation_sdk/core/KivoSDKException.h"
#include "engine/core/Log.h"

namespace kivo {

bool IsWorthTelling(const std::exception_ptr& failure, const std::stop_token& stop) {
    try {
        std::rethrow_exception(failure);
    } catch (const Cancelled& error) {
        engine::LogWarning("Task cancelled: " + std::string(error.what()));
        return false;
    } catch (const ConnectionError& error) {
        if (!stop.stop_requested()) {
            engine::LogError("Network error: " + std::string(error.what()));
            return true;
        }
        engine::LogWarning("IO error (likely from interrupt): " + std::string(error.what()));
        return false;
    } catch (const std::exception& error) {
        engine::LogError("Unexpected error: " + std::string(error.what()));
        return true;
    }
}

}  // namespace kivo
