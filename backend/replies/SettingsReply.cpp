#include "backend/replies/SettingsReply.h"

#include "backend/replies/Members.h"
#include "engine/core/World.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/helpers/ReplyValues.h"
#include "foundation/log/Logger.h"
#include "foundation/settings/GlobalSettings.h"

namespace backend::DataConverter {

using engine::Json, engine::OrderedMap;
using foundation::GlobalSettings, foundation::Logger, foundation::Present;

namespace {

constexpr char kLogName[] = "backend::DataConverter";

constexpr std::pair<const char*, std::string GlobalSettings::*> kTexts[] = {
    {"crc_id", &GlobalSettings::CurriculumID},
    {"addressable_urls", &GlobalSettings::AddressableURL},
    {"default_language", &GlobalSettings::defaultLanguage},
};

constexpr std::pair<const char*, bool GlobalSettings::*> kFlags[] = {
    {"show_app_generic_popup", &GlobalSettings::showGenericPopup},
    {"show_intro", &GlobalSettings::showIntro},
    {"use_regional_intro", &GlobalSettings::useRegionalIntro},
    {"show_freetime_popup", &GlobalSettings::showFreeTimePopup},
    {"log_pointer_position", &GlobalSettings::logPointerPosition},
    {"hide_registration_quiz", &GlobalSettings::hideRegistrationQuiz},
    {"show_consent_popup", &GlobalSettings::showConsentPopup},
    {"consent_english_only", &GlobalSettings::consentPopupEnglishOnly},
    {"verify_open_email", &GlobalSettings::verifyOpenEmail},
    {"enable_tts", &GlobalSettings::enableTTS},
    {"show_tts_beta", &GlobalSettings::showTTSBeta},
    {"portals_enter_door", &GlobalSettings::portalsEnterDoor},
    {"allow_ai", &GlobalSettings::allowAI},
    {"use_mic", &GlobalSettings::useMicrophone},
    {"show_notifications", &GlobalSettings::showNotifications},
    {"tablets_resolution_fix", &GlobalSettings::showTabletsResolutionFix},
    {"daily_dev_mode", &GlobalSettings::dailyDevMode},
};

void ReadScalars(const Json& reply, GlobalSettings& settings) {
    for (const auto& [name, text] : kTexts)
        if (Present(reply, name)) settings.*text = TextIn(reply, name);
    for (const auto& [name, flag] : kFlags) settings.*flag = FlagIn(reply, name, settings.*flag);
    settings.dailyDateToCheck = NumberIn(reply, "daily_set_date", settings.dailyDateToCheck);
}

void ReadPopups(const Json& popups, GlobalSettings& settings) {
    settings.genericPopupInfos.Clear();
    for (const auto& [name, popup] : popups.items()) {
        try {
            settings.genericPopupInfos.Add(name, foundation::GenericPopupInfo::FromJson(popup));
        } catch (const std::exception& error) {
            Logger::LogException(kLogName, error);
        }
    }
}

void ReadLanguages(const Json& languages, GlobalSettings& settings) {
    settings.RegionLanguages.Clear();
    for (const Json& language : languages) {
        const std::string code = ToText(language.at("lang"));
        if (FlagIn(language, "default")) settings.defaultLanguage = code;
        settings.RegionLanguages[code] = {.Language = code,
                                          .ISO = TextIn(language, "iso_code"),
                                          .CsvVersion = TextIn(language, "csv_version"),
                                          .CSVPath = TextIn(language, "csv_path"),
                                          .FontTag = TextIn(language, "font_tag"),
                                          .TTSVoice = TextIn(language, "tts_voice")};
    }
}

/// The first address of a kind counts.
template <class Kind, class Convert>
void ReadAddresses(const Json& addresses, OrderedMap<Kind, std::string>& byKind, Convert toKind) {
    byKind.Clear();
    for (const auto& [name, value] : addresses.items()) {
        std::string& address = byKind[toKind(name)];
        if (address.empty())
            address = ToText(value);
        else
            Logger::LogWarning(kLogName, "Unknown url found in the global settings! Key: " + name +
                                             "\nURL: " + foundation::AsText(value));
    }
}

void ReadDiplomas(const Json& diplomas, GlobalSettings& settings) {
    if (!Present(diplomas, "indexes") || !Present(diplomas, "languages")) return;
    settings.diplomaIndexesDict.Clear();
    for (const auto& [subject, courses] : ObjectIn(diplomas, "indexes").items()) {
        std::vector<int>& numbers = settings.diplomaIndexesDict[subject];
        for (const Json& course : List(courses)) numbers.push_back(ToNumber(course).value());
    }
    settings.diplomaLanguages.clear();
    for (const Json& language : ListIn(diplomas, "languages")) settings.diplomaLanguages.push_back(ToText(language));
}

void ReadTables(const Json& reply, GlobalSettings& settings) {
    if (settings.showGenericPopup && Present(reply, "generic_popup_info"))
        ReadPopups(ObjectIn(reply, "generic_popup_info"), settings);
    if (Present(reply, "languages")) ReadLanguages(ListIn(reply, "languages"), settings);
    if (Present(reply, "flow_urls")) {
        const Json& addresses = ObjectIn(reply, "flow_urls");
        if (Present(addresses, "notification_template"))
            settings.NotificationTemplateURL = TextIn(addresses, "notification_template");
        ReadAddresses(addresses, settings.FlowURLsDict, GlobalSettings::Convert);
    }
    if (Present(reply, "games_urls")) {
        const Json& addresses = ObjectIn(reply, "games_urls");
        if (Present(addresses, "talecraft")) settings.TalecraftURL = TextIn(addresses, "talecraft");
        ReadAddresses(addresses, settings.GamesURLsDict, std::identity());
    }
    ReadDiplomas(ObjectIn(reply, "diploma_info"), settings);
    if (!Present(reply, "events")) return;
    settings.runningEvents.clear();
    for (const Json& event : ListIn(reply, "events")) settings.runningEvents.push_back(event.get<std::string>());
}

/// From now on this device asks with the tag that the backend gave it. The settings built into the app give none.
void KeepTag(GlobalSettings& settings) {
    if (settings.isDefault) return;
    if (settings.savedTag == settings.Tag) return Logger::Log(kLogName, "[AB TESTING] tag matching: " + settings.Tag);
    if (settings.savedTag && !settings.savedTag->empty())
        Logger::LogError(kLogName, "[AB TESTING] mismatch between the last tag (" + *settings.savedTag +
                                       ") and the current tag (" + settings.Tag + ")");
    Logger::Log(kLogName, "[AB TESTING] saving new tag: " + settings.Tag);
    engine::World::Current().System<engine::Preferences>().SetText(GlobalSettings::TAG_PREFS_KEY, settings.Tag);
    settings.savedTag = settings.Tag;
}

void Read(const Json& reply, GlobalSettings& settings) {
    if (Present(Object(reply), "region")) settings.Region = TextIn(reply, "region");
    settings.Tag = Present(reply, "tag") ? TextIn(reply, "tag") : "default";
    if (!Present(reply, "settings"))
        throw std::invalid_argument("Global settings dictionary does not contain a value for \"settings\"!");
    ReadScalars(ObjectIn(reply, "settings"), settings);
    ReadTables(ObjectIn(reply, "settings"), settings);
}

}  // namespace

bool JsonDictToGlobalSettings(const std::string& reply) {
    GlobalSettings& settings = GlobalSettings::Current();
    try {
        Read(ParseReply(reply), settings);
    } catch (const std::exception& error) {
        Logger::LogException(kLogName, error);
        return false;
    }
    KeepTag(settings);
    settings.SettingsAcquired = true;
    foundation::AppEventSystem::Invoke(foundation::EventID::Analytics::SettingsAcquired);
    return true;
}

}  // namespace backend::DataConverter
