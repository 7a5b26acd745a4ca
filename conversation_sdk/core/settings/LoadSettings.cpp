#include "conversation_sdk/core/settings/LoadSettings.h"

#include <vector>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"

namespace kivo {
namespace {

constexpr const char* kFileName = "KivoSDKSettings.json";

/// One object of the file.
class Section final {
public:
    explicit Section(const engine::Json* json) : json_(json && json->is_object() ? json : nullptr) {}

    Section Find(const char* name) const { return Section(Value(name)); }
    void Read(const char* name, std::string& text) const {
        if (const auto* value = Value(name); value && value->is_string()) text = value->get<std::string>();
    }
    void Read(const char* name, bool& flag) const {
        if (const auto* value = Value(name); value && value->is_boolean()) flag = value->get<bool>();
    }
    template <class Number>
    requires std::is_arithmetic_v<Number>
    void Read(const char* name, Number& number) const {
        if (const auto* value = Value(name); value && value->is_number()) number = value->get<Number>();
    }
    template <class Enum>
    void Read(const char* name, Enum& choice, const std::vector<const char*>& names) const {
        std::string text;
        Read(name, text);
        for (std::size_t i = 0; i < names.size(); ++i)
            if (text == names[i]) choice = Enum(i);
    }

private:
    const engine::Json* Value(const char* name) const {
        const auto found = json_ ? json_->find(name) : engine::Json::const_iterator();
        return json_ && found != json_->end() ? &*found : nullptr;
    }

    const engine::Json* json_;
};

}  // namespace

void ReadSettings(std::string_view json, KivoSDKSettings& settings) {
    const auto parsed = engine::ParseJson(json);
    if (!parsed) return engine::LogWarning(std::string(kFileName) + " can't be read.");
    const Section all(&*parsed);
    all.Read("host", settings.host);
    all.Read("bearerToken", settings.bearerToken);
    all.Read("clientId", settings.clientId);
    all.Read("clientSecret", settings.clientSecret);
    all.Read("defaultTimeoutSeconds", settings.defaultTimeoutSeconds);
    all.Read("enableAudio", settings.enableAudio);
    all.Read("logLevel", settings.logLevel, {"Error", "Warning", "Debug"});
    all.Find("llmSettings").Read("maxTokens", settings.llmSettings.maxTokens);
    all.Find("captionsSettings").Read("SplitBy", settings.captionsSettings.SplitBy, {"SENTENCE", "SYMBOL", "WORD"});
    all.Find("captionsSettings").Read("NumSegments", settings.captionsSettings.NumSegments);
    all.Find("vadSettings").Read("IsUseTurnTaker", settings.vadSettings.IsUseTurnTaker);
    all.Find("vadSettings").Read("VADTimeout", settings.vadSettings.VADTimeout);
    all.Find("vadSettings").Read("VADTimeoutHard", settings.vadSettings.VADTimeoutHard);
    all.Find("audioOutputSettings").Read("AudioFormat", settings.audioOutputSettings.AudioFormat);
    all.Find("audioOutputSettings").Read("BufferingLevel", settings.audioOutputSettings.BufferingLevel);
    all.Read("isSanitizeTextInAngleBrackets", settings.isSanitizeTextInAngleBrackets);
    all.Read("isRequestMicPermissionOnInit", settings.isRequestMicPermissionOnInit);
    all.Read("telemetryHost", settings.telemetryHost);
    all.Read("telemetryToken", settings.telemetryToken);
}

std::shared_ptr<KivoSDKSettings> LoadSettings(engine::World& world) {
    const auto& files = world.System<engine::Files>();
    const auto& folders = world.System<engine::Folders>();
    const auto ofTheApp = files.Read(folders.content / "conversation_sdk" / kFileName);
    if (!ofTheApp) return nullptr;
    auto settings = std::make_shared<KivoSDKSettings>();
    ReadSettings(*ofTheApp, *settings);
    if (const auto ofTheUser = files.Read(folders.data / kFileName)) ReadSettings(*ofTheUser, *settings);
    return settings;
}

}  // namespace kivo
