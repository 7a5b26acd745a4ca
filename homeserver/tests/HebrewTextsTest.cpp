#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>
#include <sstream>

#include "homeserver/Content.h"
#include "homeserver/speech/HebrewReader.h"
#include "homeserver/talk/tests/SaidTable.h"

namespace homeserver {
namespace {

namespace fs = std::filesystem;

/// Collects the words that the reading voice has to take apart or guess.
class HebrewTextsTest : public testing::Test {
protected:
    /// `place` tells a developer where the text is.
    void Read(const std::string& place, const std::string& text) {
        for (const HebrewReader::Piece& piece : reader_.Read(text))
            if (!piece.unlistedWord.empty() && seen_.insert(piece.unlistedWord).second)
                unlisted_ += place + ": " + piece.unlistedWord + " " + piece.text + "\n";
    }

    void ReadApp() {
        std::istringstream table(content_.PublicFile("/Quillmont/Translations/IL_iw.csv").value());
        for (std::string line; std::getline(table, line);) Read(line.substr(0, line.find(',')), line);
        for (const Greeting& greeting : content_.Greetings("IL_iw")) Read("greetings.json", greeting.text);
    }

    void ReadTalk() {
        for (const talk::Block& topic : talk::ReadShippedScript("IL_iw").topics) {
            Read(topic);
            for (const talk::Block& when : topic.whens) Read(when);
        }
    }

    void Read(const talk::Block& block) {
        for (const auto& texts : {block.say, block.right, block.wrong, block.pause})
            for (const std::string& text : texts) Read(block.name, text);
        for (const talk::Question& question : block.questions)
            Read(block.name, question.text + " " + question.hint + " " + question.solution);
    }

    void ReadPages() {
        for (const auto& entry : fs::recursive_directory_iterator(HOMESERVER_CONTENT "/public/Quillmont/Pages")) {
            if (entry.path().extension() != ".json" && entry.path().extension() != ".js") continue;
            std::ifstream file(entry.path());
            Read(entry.path().filename(), {std::istreambuf_iterator<char>(file), {}});
        }
    }

    Content content_{HOMESERVER_CONTENT};
    HebrewReader reader_{content_.HebrewWords()};
    std::set<std::string> seen_;
    std::string unlisted_;
};

TEST_F(HebrewTextsTest, HaveOnlyWordsWhoseSoundsAreListed) {
    ReadApp();
    ReadTalk();
    ReadPages();
    EXPECT_TRUE(unlisted_.empty())
        << "Words are missing in content/homeserver/hebrew.txt. The voice would read them like "
           "this: correct what is wrong, and add them.\n"
        << unlisted_;
}

}  // namespace
}  // namespace homeserver
