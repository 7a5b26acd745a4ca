#include "games/blocknumber/levels/LevelWriter.h"

#include "engine/data/Json.h"
#include "games/blocknumber/play/LevelPlay.h"

namespace blocknumber {
namespace {

using engine::Json;

template <class T>
Json Point(const T& point) {
    return {{"x", point.x}, {"y", point.y}};
}

Json Write(const BlockData& block) {
    Json written{{"GridPosition", Point(block.GridPosition)}, {"BlockType", block.BlockType}};
    if (block.Variant) written["Variant"] = block.Variant;
    if (!block.VariantName.empty()) written["VariantName"] = block.VariantName;
    if (block.HasNumberValue) {
        written["HasNumberValue"] = true;
        written["NumberValue"] = block.NumberValue;
    }
    if (block.HasFraction) {
        written["HasFraction"] = true;
        written["FractionValue"] = {{"Numerator", block.FractionValue.Numerator},
                                    {"Denominator", block.FractionValue.Denominator}};
    }
    if (block.Skin) written["Skin"] = *block.Skin;
    return written;
}

Json Write(const ObjectData& object) {
    Json written{{"Position", Point(object.Position)}, {"ObjectType", object.ObjectType}};
    if (object.Skin) written["Skin"] = *object.Skin;
    if (object.Variant) written["Variant"] = object.Variant;
    if (!object.VariantName.empty()) written["VariantName"] = object.VariantName;
    return written;
}

template <class T>
Json WriteAll(const std::vector<T>& items) {
    Json written = Json::array();
    for (const T& item : items) written.push_back(Write(item));
    return written;
}

}  // namespace

BlockData GetBlockDataFromBaseBlock(const Block& block) {
    BlockData data{.GridPosition = block.cell,
                   .BlockType = std::string(NameOf(block.type)),
                   .Variant = block.variant,
                   .VariantName = block.variantName,
                   .Skin = block.skin};
    if (!block.number) return data;
    if (const auto& fraction = block.number->AsFraction()) {
        data.HasFraction = true;
        data.FractionValue = *fraction;
    } else {
        data.HasNumberValue = true;
        data.NumberValue = block.number->Value();
    }
    return data;
}

LevelData LevelAsItStands(const LevelData& level, const LevelPlay& play) {
    LevelData now = level;
    now.blocksData = {{.GridPosition = play.PlayerPosition(), .BlockType = "Player"}};
    for (const auto& block : play.Grid().GridData())
        if (!block->isGone) now.blocksData.push_back(GetBlockDataFromBaseBlock(*block));
    return now;
}

std::string WriteLevel(const LevelData& level) {
    return engine::WriteJson(
        {{"name", level.name},
         {"mapSkin", level.mapSkin},
         {"cameraData",
          {{"Position", Point(level.cameraData.Position)}, {"OrthographicSize", level.cameraData.OrthographicSize}}},
         {"blocksData", WriteAll(level.blocksData)},
         {"generalObjectsData", WriteAll(level.generalObjectsData)}});
}

}  // namespace blocknumber
