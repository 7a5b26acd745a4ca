#include "backend/content/CourseAssets.h"

#include <algorithm>
#include <stdexcept>

#include "backend/replies/Members.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "foundation/log/Logger.h"

namespace backend {

using engine::Json;
using foundation::Logger;

namespace {

constexpr char kFile[] = "curriculum/assets.json";
constexpr char kLogName[] = "backend::CourseAssets";

InstructionInfo::BuddySprite ReadPose(const std::string& name) {
    static constexpr const char* poses[] = {"Generic", "Happy", "Mellow", "Bizarre", "Unsatisfied", "Special"};
    const auto pose = std::ranges::find(poses, name);
    if (pose == std::end(poses)) throw std::invalid_argument("The study buddy has no pose \"" + name + "\".");
    return InstructionInfo::BuddySprite(pose - std::begin(poses));
}

std::vector<std::string> ReadTexts(const Json& list) {
    std::vector<std::string> texts;
    for (const Json& text : List(list)) texts.push_back(ToText(text));
    return texts;
}

std::vector<PictureRow> ReadPictures(const Json& list) {
    std::vector<PictureRow> pictures;
    for (const Json& row : List(list)) pictures.push_back(ReadTexts(row));
    return pictures;
}

MicroGameInfo ReadGame(const Json& game) {
    const std::string kind = TextIn(game, "kind");
    if (kind == "Survey") {
        const std::vector<PictureRow> options = ReadPictures(game.at("options"));
        return {.game = MicroGameInfo::Survey{options.at(0), options.at(1)}};
    }
    if (kind == "Question")
        return {.game = MicroGameInfo::Question{TextIn(game, "right"), ReadTexts(game.at("wrong"))}};
    if (kind == "Pictures")
        return {.game = MicroGameInfo::Pictures{ReadTexts(game.at("right")), ReadPictures(game.at("wrong"))}};
    if (kind == "Matching") {
        MicroGameInfo::Matching matching;
        for (const Json& pair : List(game.at("pairs")))
            matching.MatchingPairs.emplace_back(ToText(List(pair).at(0)), ToText(pair.at(1)));
        return {.game = std::move(matching)};
    }
    throw std::invalid_argument("There is no small game \"" + kind + "\".");
}

InstructionInfo ReadPage(const Json& page) {
    using enum InstructionInfo::InstructionType;
    InstructionInfo info = InstructionInfo::CreateNormal(TextIn(page, "headline"), TextIn(page, "body"));
    info.instructionImage = ReadTexts(ListIn(page, "image"));
    if (const Json& game = ObjectIn(page, "microGame"); !game.empty()) {
        info.instType = MicroGame;
        info.microGame = ReadGame(game);
    } else if (const std::string pose = TextIn(page, "buddy"); !pose.empty()) {
        info.instType = StudyBuddy;
        info.buddySprite = ReadPose(pose);
    } else if (!info.instructionImage.empty()) {
        info.instType = Image;
    }
    return info;
}

LessonActivityData ReadActivity(const Json& asset) {
    LessonActivityData activity{.path = TextIn(asset, "path")};
    for (const Json& page : ListIn(asset, "instructions")) activity.allInstructions.push_back(ReadPage(Object(page)));
    return activity;
}

}  // namespace

CourseAssets::CourseAssets(engine::World& world) {
    const auto file = world.System<engine::Files>().Read(world.System<engine::Folders>().content / kFile);
    try {
        const Json assets = ParseReply(file.value_or(""));
        for (const auto& [name, asset] : Object(assets).items()) assets_[name] = ReadActivity(asset);
    } catch (const std::exception& error) {
        Logger::LogError(kLogName, std::string(kFile) + " can't be read. " + error.what());
    }
}

const LessonActivityData* CourseAssets::Find(const std::string& name) const {
    const auto asset = assets_.find(name);
    if (asset != assets_.end()) return &asset->second;
    Logger::LogError(kLogName, "There is no activity \"" + name + "\" in " + kFile + ".");
    return nullptr;
}

}  // namespace backend
