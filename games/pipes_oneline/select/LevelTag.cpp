#include "games/pipes_oneline/select/LevelTag.h"

#include "engine/core/World.h"
#include "ui/Corners.h"
#include "ui/Labels.h"

namespace pipes_oneline {
using namespace engine;

void LevelTag::Show(const std::string& title, int level) {
    ui::SetText(*group, title);
    number->SetText(std::to_string(level));
}

LevelTag& AddLevelTag(Object& page) {
    constexpr Vec2 kSize{208, 120};
    Object& object = page.Add("LevelTag");
    object.GetTransform().SetSize(kSize);
    ui::PlaceInCorner(object, ui::Corner::TopStart, {126, 456});
    ui::AddSlab(object, ui::slab::pill);
    LevelTag& tag = object.Add<LevelTag>();
    const auto addLine = [&](const char* name, float size, float rise) {
        Label& line = ui::Text(object, {.name = name,
                                        .size = size,
                                        .font = ui::FontType::Bold,
                                        .align = TextAlign::Center,
                                        .wrap = false,
                                        .smallestSize = 28});
        line.GetTransform().SetPosition({0, rise}).SetSize({kSize.x - 24, size * 1.2f});
        return Ref(line);
    };
    tag.group = addLine("Group", 38, 24);
    tag.number = addLine("Number", 52, -24);
    return tag;
}

}  // namespace pipes_oneline
