#include "foundation/log/Logger.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/core/World.h"
#include "engine/data/Json.h"
#include "foundation/log/tests/LogLines.h"

namespace foundation {
namespace {

struct Page final : engine::Component {
    static constexpr char kTypeName[] = "accounts::Page";
};

class LoggerTest : public testing::Test {
protected:
    LoggerTest() {
        Logger::upload = [this](const std::string& record) { sent = *engine::ParseJson(record); };
    }
    ~LoggerTest() override { Logger::Reset(); }

    LogLines lines;
    engine::Json sent;
};

TEST_F(LoggerTest, PrintsWhoSaysWhat) {
    const Page* nobody = nullptr;
    Page page;
    Logger::Log(&page, "open");
    Logger::LogWarning("Settings", "late");
    Logger::LogError(nobody, "lost");
    Logger::LogException(nullptr, std::runtime_error("broken"));
    EXPECT_EQ(lines.Take(), (Lines{"LOG: accounts::Page | open", "WARNING: Settings | late", "ERROR:  | lost",
                                   "EXCEPTION:  | broken"}));
    Logger::DisplayLogsInConsole = false;
    Logger::Log(nullptr, "quiet");
    EXPECT_TRUE(lines.Take().empty());
}

TEST_F(LoggerTest, GathersLinesOnceInitialized) {
    engine::World world;
    world.Build("Login", [](engine::Scene& scene) { scene.Add("panel").Add<Page>(); });
    const Page* page = world.Find<Page>();
    Logger::Log(page, "too early");
    Logger::Initialize("key-less", "");
    Logger::Initialize("The quick brown fox jumps over the lazy dog", "key");
    Logger::Initialize("", "other");
    Logger::Log(page, "open");
    Logger::LogException(nullptr, std::runtime_error("broken"));
    Logger::SendLog();

    std::string members;
    for (const auto& member : sent.items()) members += member.key() + " ";
    EXPECT_EQ(members, "distinct_id signature device_info logs_info ");
    EXPECT_EQ(sent["signature"], "f7bc83f430538424");
    ASSERT_EQ(sent["logs_info"].size(), 2u);
    const engine::Json open = sent["logs_info"][0], broken = sent["logs_info"][1];
    EXPECT_EQ(open["log"], "LOG: accounts::Page | open");
    EXPECT_EQ(std::string(open["tags"][0]).size(), std::string("timestamp=12:34:56").size());
    EXPECT_EQ(open["tags"][1], "severity=normal");
    EXPECT_EQ(open["tags"][2], "object=accounts::Page");
    EXPECT_EQ(open["tags"][3], "gameobject=panel");
    EXPECT_EQ(open["tags"][4], "scene=Login");
    EXPECT_EQ(broken["log"], "EXCEPTION:  | broken\ne");
    EXPECT_EQ(broken["tags"][2], "object=null");

    Logger::SendLog();
    EXPECT_TRUE(sent["logs_info"].empty()) << "each line is sent once";
}

TEST_F(LoggerTest, GathersTheFirst300CharactersOfALine) {
    Logger::Initialize("id", "key");
    const std::string head = "LOG:  | ";  // 8 characters
    const std::string cases[][2] = {
        {std::string(292, 'x'), std::string(292, 'x')},
        {std::string(293, 'x'), std::string(292, 'x')},
        {std::string(291, 'x') + "\u05d0\u05d0", std::string(291, 'x') + "\u05d0"},
        {std::string(291, 'x') + "\U0001F98A", std::string(291, 'x')},  // half a fox is no fox
    };
    for (const auto& [text, kept] : cases) Logger::Log(nullptr, text);
    Logger::SendLog();
    for (std::size_t i = 0; i < std::size(cases); ++i) EXPECT_EQ(sent["logs_info"][i]["log"], head + cases[i][1]) << i;
}

TEST_F(LoggerTest, KeepsTheLinesWhileRecordingIsOff) {
    Logger::Initialize("id", "key");
    Logger::Log(nullptr, "kept");
    Logger::RecordLogs = false;
    Logger::Log(nullptr, "not recorded");
    Logger::SendLog();
    EXPECT_TRUE(sent.is_null());
    Logger::RecordLogs = true;
    Logger::SendLog();
    EXPECT_EQ(sent["logs_info"].size(), 1u);
}

}  // namespace
}  // namespace foundation
