#include "homeserver/Content.h"

#include <unistd.h>

#include <fstream>
#include <nlohmann/json.hpp>

namespace homeserver {
namespace {

using nlohmann::json;

/// The content that families get.
class ContentTest : public testing::Test {
protected:
    Content content_{HOMESERVER_CONTENT};
    json settings_ = json::parse(content_.Settings("http://here").value()).at("settings");

    bool IsInStore(const std::string& path) const { return content_.PublicFile("/Quillmont/" + path).has_value(); }
};

TEST_F(ContentTest, HasEveryFileThatTheSettingsName) {
    const json& addresses = settings_.at("flow_urls");
    EXPECT_TRUE(IsInStore(addresses.at("notification_template")));
    for (const char* page : {"privacy_policy", "terms", "website"}) {
        const std::string address = addresses.at(page);
        EXPECT_TRUE(content_.PublicFile(address.substr(std::string("http://here").size()))) << address;
    }
    for (const std::string address : settings_.at("games_urls")) {
        const std::string page = address.substr(std::string("http://here").size());
        EXPECT_TRUE(content_.PublicFile(page.ends_with('/') ? page + "embed.html" : page.substr(0, page.find('?'))))
            << address;
    }
    for (const json& language : settings_.at("languages")) {
        EXPECT_TRUE(IsInStore(language.at("csv_path"))) << language;
        for (const auto& [popup, info] : settings_.at("generic_popup_info").items()) {
            std::string picture = addresses.at("generic_popups");
            picture.replace(picture.find("<popup>"), 7, popup);
            picture.replace(picture.find("<filename>"), 10,
                            "background_" + language.at("lang").get<std::string>() + ".png");
            EXPECT_TRUE(IsInStore(picture)) << picture;
        }
    }
}

TEST(ContentVersion, IsNewWhenATextHasChanged) {
    const auto folder = std::filesystem::temp_directory_path() / ("quillmont-texts-" + std::to_string(getpid()));
    const auto table = folder / "public/Quillmont/Translations/US_en.csv";
    std::filesystem::create_directories(table.parent_path());
    std::ofstream(folder / "settings.json") << "{texts}";
    std::ofstream(table) << "Hello";
    const auto before = Content(folder).Settings("");
    EXPECT_EQ(Content(folder).Settings(""), before);
    std::filesystem::last_write_time(table, std::filesystem::last_write_time(table) + std::chrono::seconds(2));
    EXPECT_NE(Content(folder).Settings(""), before);
    std::filesystem::remove_all(folder);
}

TEST_F(ContentTest, HasTheCurriculumWithEachChallengeAfterTheLessons) {
    const json tree = json::parse(content_.Curriculum(settings_.at("crc_id")).value()).at("curriculum");
    EXPECT_EQ(tree.at("crc_id"), settings_.at("crc_id"));
    EXPECT_TRUE(tree.contains("language") && tree.contains("escaperooms"));
    const std::string text = content_.Curriculum(settings_.at("crc_id")).value();
    EXPECT_LT(text.find("\"lessons\""), text.find("\"challenge\""));
}

TEST_F(ContentTest, GreetsInEachLanguageWithAnEmojiThatExists) {
    for (const json& language : settings_.at("languages")) {
        const auto greetings = content_.Greetings(language.at("lang"));
        ASSERT_FALSE(greetings.empty()) << language;
        for (const Greeting& greeting : greetings)
            EXPECT_TRUE(content_.PublicFile("/static-portal-public/emojis" + greeting.emoji)) << greeting.emoji;
    }
}

}  // namespace
}  // namespace homeserver
