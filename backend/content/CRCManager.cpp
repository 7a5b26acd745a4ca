#include "backend/content/CRCManager.h"

#include "backend/account/AccountManager.h"
#include "backend/replies/CurriculumReply.h"
#include "backend/replies/Members.h"
#include "backend/requests/AfterPrompt.h"
#include "backend/requests/RequestCaller.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "foundation/language/LocalizationResolver.h"
#include "foundation/log/Logger.h"
#include "foundation/settings/SettingsManager.h"

namespace backend {

using foundation::ErrorType, foundation::SettingsManager;

void CRCManager::FetchCRC() {
    const AccountManager* account = AccountManager::Instance();
    if (account && account->Parent()) return GetCrcRequest();
    GetDefaultCRC();
}

void CRCManager::GetCrcRequest() {
    const auto keep = [this](const tree_data& tree) { CRC = std::make_shared<tree_data>(tree); };
    const auto askAgain = [this](ErrorType type, const std::string&) {
        foundation::Logger::LogError(this, std::string("The server gives no curriculum: ") + NameOf(type));
        const auto prompt = type == ErrorType::UpdateRequired ? type : ErrorType::ProtocolError;
        AfterPrompt(*this, prompt, [this] { FetchCRC(); });
    };
    RequestCaller::Instance()->RequestCRC(engine::WhileAlive(*this, keep), engine::WhileAlive(*this, askAgain));
}

void CRCManager::GetDefaultCRC() {
    const auto read = [this](const std::string& language) {
        const auto file =
            engine::Inside(GetWorld().System<engine::Folders>().content, "curriculum/" + language + ".json");
        return file ? GetWorld().System<engine::Files>().Read(*file) : std::nullopt;
    };
    const auto language = SettingsManager::TryGetSetting(SettingsManager::Settings::Language);
    auto tree = language ? read(*language) : std::nullopt;
    if (!tree) tree = read(foundation::LocalizationResolver::kDefaultLanguage);
    try {
        CRC = std::make_shared<tree_data>(DataConverter::DeserializeCRCdata(ParseReply(tree.value_or(""))));
    } catch (const std::exception& error) {
        foundation::Logger::LogError(this, std::string("The curriculum of the app can't be read. ") + error.what());
    }
}

}  // namespace backend
