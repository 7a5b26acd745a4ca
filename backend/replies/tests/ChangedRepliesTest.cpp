#include <gtest/gtest.h>

#include "backend/replies/ChildReply.h"
#include "backend/replies/CurriculumReply.h"
#include "backend/replies/SettingsReply.h"
#include "engine/core/Random.h"
#include "engine/data/Json.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/log/tests/LogLines.h"
#include "foundation/settings/GlobalSettings.h"
#include "foundation/tests/TestApp.h"

namespace backend::DataConverter {
namespace {

using engine::Json;

constexpr char kChild[] = R"({"children":[{"id":1,"uuid":"c","creation_number":1,"session":3,"total_points":900,
    "total_trophies":5,"age":6,"birthdate":"2018-01-01","progress_courses_indexes":[[{"index":2,"trophies":3}],null],
    "completed_escaperooms":[{"escaperooms_id":"a","stars":2,"status":"passed"}],"one_time_visit_locations":["hub"],
    "profileSelections":{"name_color":2,"stickers":["whale"],"avatar":{"hat":"red"}},"profile_stats":{"booleans_stats":
    ["S_1"],"stats_dict":{"LCD":20240307}},"profileProgress":{"microgames":["m"],"lessons":["l"]},"profile_rewards":
    {"xp":0,"title":["t"]}}]})";
constexpr char kTree[] = R"({"curriculum":{"crc_id":"c","language":"US_en","all_subjects":[{"subject_id":"s","title":
    "Math","courses":[{"course_id":"c","lessons":[{"lesson_id":"l","activities":[{"activity_id":"a"}]}],"challenge":
    {"challenge_id":"h","star_3":90,"star_2":120}}]}],"escaperooms":[{"escaperoom_id":"e","escaperoom_release_date":
    "2024-07-22 10:30:00","star_3":9}]}})";
constexpr char kSettings[] = R"({"region":"IL","tag":"b","settings":{"show_app_generic_popup":true,"generic_popup_info":
    {"News":{"active":true,"repeats":2,"parent":{"sizeDelta":{"x":9,"y":6}},"background":{}}},"languages":[{"lang":
    "US_en","default":true}],"flow_urls":{"terms":"t"},"diploma_info":{"indexes":{"Math":[1]},"languages":["US_en"]}}})";

void Collect(Json& value, std::vector<Json*>& all) {
    all.push_back(&value);
    if (value.is_structured())
        for (Json& part : value) Collect(part, all);
}

/// One value is another.
Json Changed(const char* text, engine::Random& random) {
    static const Json others[] = {
        nullptr, true, -1, 4, 2'000'000'000, 1e300, "", "1999-9-9", Json::array(), Json::object(), {{"a", {1, "b"}}}};
    Json reply = Json::parse(text);
    std::vector<Json*> values;
    Collect(reply, values);
    *values[std::size_t(random.Whole(0, int(values.size())))] = others[random.Whole(0, std::size(others))];
    return reply;
}

/// As the app does with what it has read.
void Play(ChildProfile& child) {
    child.CalculateTrophiesForActivity();
    child.UpdateXP(375);
    child.ToJson();
    child.ProgressToSendableData();
}

TEST(ChangedReplies, AreReadOrRefused) {
    foundation::LogLines log;
    foundation::TestApp app;
    engine::Random random(1);
    int refused = 0;
    const auto expectNoCrash = [&](const auto& read) {
        try {
            read();
        } catch (const std::exception&) {
            ++refused;
        }
    };
    for (int i = 0; i < 2000; ++i) {
        expectNoCrash([&] {
            for (const auto& child : JsonDictToChildProfile(Changed(kChild, random))) Play(*child);
        });
        expectNoCrash([&] { DeserializeCRCdata(Changed(kTree, random)); });
        JsonDictToGlobalSettings(Changed(kSettings, random).dump());
    }
    EXPECT_GT(refused, 500);
    EXPECT_LT(refused, 3500);
    foundation::GlobalSettings::Current() = {};
}

}  // namespace
}  // namespace backend::DataConverter
