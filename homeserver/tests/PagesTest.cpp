#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "homeserver/Content.h"
#include "homeserver/tests/TestFamily.h"

namespace homeserver {
namespace {

using nlohmann::json;

TEST_F(TestFamily, KeepsItsAddressUnlessSomebodyElseHasIt) {
    const int port = server_->Port();
    Start();
    EXPECT_EQ(server_->Port(), port);
    server_.reset();
    {
        const HomeServer other({.data = folder_ / "other", .content = folder_, .port = port});
        Start();
        EXPECT_NE(server_->Port(), port);
        EXPECT_EQ(client_->Get("/").status, 200);
    }
    Start();
    EXPECT_EQ(server_->Port(), port);
}

/// What the story maker, the encyclopedia and the game of the day tell.
class PagesTest : public testing::Test {
protected:
    json Read(const std::string& file) {
        const auto text = content_.PublicFile("/Quillmont/Pages/" + file);
        return text ? json::parse(*text) : json();
    }
    void ExpectPicture(const std::string& name) {
        EXPECT_TRUE(content_.PublicFile("/Quillmont/Pages/pictures/" + name + ".webp")) << name;
    }
    /// Both languages say the same things, and a story speaks only of those who are in it.
    void ExpectTexts(const json& each) {
        static const std::regex kNames(R"(\{(hero|helper)(:[^/{}]*/[^/{}]*)?\}|\{child\})");
        ASSERT_EQ(each.at("en").size(), each.at("he").size()) << each;
        for (const auto& [key, text] : each.at("en").items()) {
            for (const std::string language : {"en", "he"}) {
                const std::string told = each.at(language).value(key, "");
                EXPECT_FALSE(told.empty()) << each;
                EXPECT_EQ(std::regex_replace(told, kNames, "").find_first_of("{}"), std::string::npos) << told;
            }
        }
    }

    Content content_{HOMESERVER_CONTENT};
};

TEST_F(PagesTest, EveryStoryCanBeToldInEachLanguage) {
    for (const std::string list : {"heroes", "helpers", "places", "troubles"}) {
        const json all = Read("talecraft/" + list + ".json");
        EXPECT_FALSE(all.empty()) << list;
        for (const json& each : all) {
            const std::string id = each.at("id");
            ExpectTexts(each);
            for (const json& way : each.value("ways", json::array())) {
                ExpectTexts(way);
                ExpectPicture("things/" + way.at("picture").get<std::string>());
            }
            if (list == "heroes")
                for (const char* mood : {"-glad", "-happy", "-worried"}) ExpectPicture("heroes/" + id + mood);
            if (list == "places") ExpectPicture("places/" + id);
            if (list == "helpers") ExpectPicture("things/" + id);
            if (list == "troubles")
                for (const char* picture : {"picture", "sign", "after"})
                    if (each.contains(picture)) ExpectPicture("things/" + each.at(picture).get<std::string>());
        }
    }
}

TEST_F(PagesTest, EveryEntryLeadsToOthers) {
    std::set<std::string> known;
    std::vector<json> entries;
    for (const std::string topic : Read("lorewell/topics.json")) {
        const json all = Read("lorewell/topics/" + topic + ".json");
        for (const json& entry : all.at("entries")) {
            EXPECT_TRUE(known.insert(entry.at("id")).second) << "a second " << entry.at("id");
            entries.push_back(entry);
        }
    }
    EXPECT_FALSE(entries.empty());
    for (const json& entry : entries) {
        ExpectTexts(entry);
        ExpectPicture("things/" + entry.at("picture").get<std::string>());
        for (const std::string link : entry.at("links")) EXPECT_TRUE(known.contains(link)) << link;
    }
}

TEST_F(PagesTest, EveryDayHasItsPictures) {
    const json things = Read("playground/things.json");
    for (const char* kind : {"air", "ground"})
        for (const std::string name : things.at(kind)) ExpectPicture("things/" + name);
    for (const std::string name : things.at("places")) ExpectPicture("places/" + name);
}

}  // namespace
}  // namespace homeserver
