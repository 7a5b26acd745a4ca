#include "foundation/settings/GenericPopupInfo.h"

#include <gtest/gtest.h>

#include "engine/data/Json.h"

namespace foundation {
namespace {

using engine::Json;

const Json kEntry = Json::parse(R"({
    "active": true, "identifier": 12, "repeats": "2",
    "parent": {"sizeDelta": {"x": "640.5", "y": 480}, "anchoredPosition": {"y": -20}, "pivot": 7},
    "background": {"anchorMin": {"x": 1, "y": 1}}})");

TEST(GenericPopupInfo, ReadsNumbersHoweverTheyAreWritten) {
    const GenericPopupInfo info = GenericPopupInfo::FromJson(kEntry);
    EXPECT_TRUE(info.active);
    EXPECT_EQ(info.identifier, "12");
    EXPECT_EQ(info.repeats, 2);
    const RectTransformData parent{
        .anchoredPosition = {0, -20}, .sizeDelta = {640.5f, 480}, .anchorMin = {0.5f, 0.5f}, .anchorMax = {0.5f, 0.5f}};
    EXPECT_EQ(info.parentRectData, parent);
    EXPECT_EQ(info.imageRectData, RectTransformData{}) << "nothing counts without a size";
}

TEST(GenericPopupInfo, ForgivesWhatItCanAndRefusesTheRest) {
    Json entry = kEntry;
    entry["repeats"] = "often";
    entry.erase("identifier");
    EXPECT_EQ(GenericPopupInfo::FromJson(entry).repeats, 0);
    EXPECT_EQ(GenericPopupInfo::FromJson(entry).identifier, "no_identifier_found");

    for (const char* key : {"active", "repeats", "parent", "background"}) {
        Json without = kEntry;
        without.erase(key);
        EXPECT_THROW(GenericPopupInfo::FromJson(without), std::exception) << key;
    }
    for (const char* key : {"active", "parent", "background"}) {
        Json wrong = kEntry;
        wrong[key] = 1;
        EXPECT_THROW(GenericPopupInfo::FromJson(wrong), std::exception) << key;
    }
}

}  // namespace
}  // namespace foundation
