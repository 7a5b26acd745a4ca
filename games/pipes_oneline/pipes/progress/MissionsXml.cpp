#include "games/pipes_oneline/pipes/progress/MissionsXml.h"

#include <array>
#include <charconv>

namespace Pipes {
namespace {

constexpr std::string_view kDeclaration = R"(<?xml version="1.0" encoding="utf-8"?>)";
constexpr std::string_view kRoot = R"(<ArrayOfMissionData xmlns:xsi="http://www.w3.org/2001/XMLSchema-instance" )"
                                   R"(xmlns:xsd="http://www.w3.org/2001/XMLSchema">)";
constexpr std::array<std::string_view, 4> kStars{"ZERO", "ONE", "TWO", "THREE"};
constexpr std::size_t kMost = 1000;  // missions, and levels of one

std::string Element(const std::string& name, std::string_view text) {
    return "<" + name + ">" + std::string(text) + "</" + name + ">";
}
std::string_view WordFor(bool flag) { return flag ? "true" : "false"; }

struct Damaged {};

class Reader final {
public:
    explicit Reader(std::string_view text) : rest_(text) {}

    std::vector<MissionData> Read() {
        Expect(Skip(kDeclaration) && Skip(kRoot));
        std::vector<MissionData> missions;
        while (Skip("<MissionData>")) {
            Expect(missions.size() < kMost);
            missions.push_back(ReadMission());
        }
        Expect(Skip("</ArrayOfMissionData>") && (SkipBlanks(), rest_.empty()));
        return missions;
    }

private:
    static void Expect(bool isRight) {
        if (!isRight) throw Damaged();
    }
    void SkipBlanks() { rest_.remove_prefix(std::min(rest_.find_first_not_of(" \t\r\n"), rest_.size())); }
    bool Skip(std::string_view word) {
        SkipBlanks();
        if (!rest_.starts_with(word)) return false;
        rest_.remove_prefix(word.size());
        return true;
    }
    std::string_view Text(const std::string& name) {
        Expect(Skip("<" + name + ">"));
        const std::string_view text = rest_.substr(0, rest_.find('<'));
        rest_.remove_prefix(text.size());
        Expect(Skip("</" + name + ">"));
        return text;
    }
    int Number(const std::string& name) {
        const std::string_view text = Text(name);
        int number = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        Expect(error == std::errc() && end == text.data() + text.size());
        return number;
    }
    bool Flag(const std::string& name) {
        const std::string_view text = Text(name);
        Expect(text == WordFor(true) || text == WordFor(false));
        return text == WordFor(true);
    }
    StarsNumber Stars() {
        const auto found = std::ranges::find(kStars, Text("starsNumber"));
        Expect(found != kStars.end());
        return StarsNumber(found - kStars.begin());
    }
    MissionData ReadMission() {
        MissionData mission{.ID = Number("ID"), .isLocked = Flag("isLocked")};
        if (!Skip("<levelsData />")) {
            Expect(Skip("<levelsData>"));
            while (Skip("<LevelData>")) {
                Expect(mission.levelsData.size() < kMost);
                mission.levelsData.push_back({.ID = Number("ID"),
                                              .isLocked = Flag("isLocked"),
                                              .starsNumber = Stars(),
                                              .bestScore = Number("bestScore")});
                Expect(Skip("</LevelData>"));
            }
            Expect(Skip("</levelsData>"));
        }
        Expect(Skip("</MissionData>"));
        return mission;
    }

    std::string_view rest_;
};

}  // namespace

std::string WriteMissionsXml(const std::vector<MissionData>& missions) {
    std::string text = std::string(kDeclaration) + "\n" + std::string(kRoot) + "\n";
    for (const MissionData& mission : missions) {
        text += "  <MissionData>\n    " + Element("ID", std::to_string(mission.ID)) + "\n    " +
                Element("isLocked", WordFor(mission.isLocked)) + "\n    <levelsData>\n";
        for (const LevelData& level : mission.levelsData)
            text += "      <LevelData>" + Element("ID", std::to_string(level.ID)) +
                    Element("isLocked", WordFor(level.isLocked)) +
                    Element("starsNumber", kStars[std::size_t(level.starsNumber)]) +
                    Element("bestScore", std::to_string(level.bestScore)) + "</LevelData>\n";
        text += "    </levelsData>\n  </MissionData>\n";
    }
    return text + "</ArrayOfMissionData>\n";
}

std::optional<std::vector<MissionData>> ReadMissionsXml(std::string_view text) {
    try {
        return Reader(text).Read();
    } catch (const Damaged&) {
        return std::nullopt;
    }
}

}  // namespace Pipes
