#include "foundation/settings/GlobalSettings.h"

#include <algorithm>

namespace foundation {
namespace {

template <class Key>
std::optional<std::string> Find(const engine::OrderedMap<Key, std::string>& map, const Key& key) {
    const std::string* value = map.TryGetValue(key);
    return value ? std::optional(*value) : std::nullopt;
}

template <class T>
bool Holds(const std::vector<T>& list, const T& element) {
    return std::ranges::find(list, element) != list.end();
}

}  // namespace

GlobalSettings& GlobalSettings::Current() {
    static GlobalSettings settings;
    return settings;
}

std::optional<std::string> GlobalSettings::TryGetURL(URL kind) const { return Find(FlowURLsDict, kind); }

std::optional<std::string> GlobalSettings::TryGetGameURL(const std::string& key) const {
    return Find(GamesURLsDict, key);
}

std::optional<std::string> GlobalSettings::TryGetPathCSV(const std::string& language) const {
    return OfLanguage(language, &LanguageInfo::CSVPath);
}

std::optional<std::string> GlobalSettings::TryGetVersionCSV(const std::string& language) const {
    return OfLanguage(language, &LanguageInfo::CsvVersion);
}

std::optional<std::string> GlobalSettings::TryGetVoiceTTS(const std::string& language) const {
    return OfLanguage(language, &LanguageInfo::TTSVoice);
}

std::optional<std::string> GlobalSettings::OfLanguage(const std::string& language,
                                                      std::string LanguageInfo::* part) const {
    const LanguageInfo* info = RegionLanguages.TryGetValue(language);
    return info && !(info->*part).empty() ? std::optional(info->*part) : std::nullopt;
}

bool GlobalSettings::IsDiplomaForCourseExist(const std::string& subject, int course,
                                             const std::string& language) const {
    const std::vector<int>* courses = diplomaIndexesDict.TryGetValue(subject);
    return courses && Holds(*courses, course) && Holds(diplomaLanguages, language);
}

bool GlobalSettings::IsEventRunning(const std::string& name) const { return Holds(runningEvents, name); }

bool GlobalSettings::NeedToFitTablet(engine::Vec2 screen, float dpi) const {
    return showTabletsResolutionFix && IsDeviceResolutionNotFit(screen, dpi);
}

bool GlobalSettings::IsDeviceResolutionNotFit(engine::Vec2 screen, float dpi) {
    constexpr float kTabletInches = 6.5f;
    return dpi > 0 && screen.Length() / dpi >= kTabletInches;
}

GlobalSettings::URL GlobalSettings::Convert(const std::string& key) {
    static const engine::OrderedMap<std::string, URL> kinds{
        {"privacy_policy", URL::privacyPolicy},
        {"terms", URL::terms},
        {"website", URL::Website},
        {"apple_store", URL::AppleStore},
        {"android_store", URL::AndroidStore},
        {"generic_popups", URL::GenericPopupImage},
    };
    const URL* kind = kinds.TryGetValue(key);
    return kind ? *kind : URL::NONE;
}

}  // namespace foundation
