#include "games/english/widgets/Words.h"

#include "engine/core/World.h"
#include "engine/show/Canvas.h"
#include "engine/show/Picture.h"
#include "engine/show/Stage.h"
#include "games/english/lesson/VocabularyResource.h"
#include "ui/LanguageText.h"
#include "ui/Picture.h"

namespace english {
using namespace engine;

Label& AddWords(Object& parent, const std::string& words, ui::TextOptions options) {
    BuildScope building(parent.GetWorld());
    options.direction = TextDirection::LeftToRight;
    Label& label = ui::Text(parent, options);
    label.SetText(words);
    label.GetObject().Get<ui::LanguageText>()->DynamicAssign = true;
    return label;
}

void ShowWordPicture(Object& place, const VocabularyResource& vocabulary, const std::string& word) {
    BuildScope building(place.GetWorld());
    const auto& pictures = vocabulary.PicturesOf(word);
    const float size = place.GetTransform().Size().x, count = float(pictures.size());
    const float each = count > 1 ? size * 1.1f / count : size;
    while (place.Children().size() < pictures.size()) ui::Picture(place, "", {.name = "Picture", .box = {size, size}});
    for (std::size_t i = 0; i < place.Children().size(); ++i) {
        Object& part = *place.Children()[i];
        part.SetActive(i < pictures.size());
        if (i >= pictures.size()) continue;
        part.GetTransform().SetPosition({each * (float(i) - (count - 1) / 2), 0}).SetSize({each, each});
        part.Get<Picture>()->SetSprite("english-words/" + pictures[i]);
    }
}

Object& AddWordPicture(Object& parent, const VocabularyResource& vocabulary, const std::string& word, float size,
                       Vec2 position) {
    BuildScope building(parent.GetWorld());
    Object& place = parent.Add("WordPicture");
    place.GetTransform().SetPosition(position).SetSize({size, size});
    ShowWordPicture(place, vocabulary, word);
    return place;
}

const Paint& PaintOf(int number) {
    static const Paint paints[]{{Color::Hex(0xbfe5ff), Color::Hex(0x6fb4ee), Color::Hex(0x1f6fd4)},
                                {Color::Hex(0xffe08a), Color::Hex(0xe3ae45), Color::Hex(0xa35a0a)},
                                {Color::Hex(0xffc4d8), Color::Hex(0xea86a8), Color::Hex(0xc2335f)},
                                {Color::Hex(0xc0f2cd), Color::Hex(0x6fc98c), Color::Hex(0x0b8447)},
                                {Color::Hex(0xdccfff), Color::Hex(0xa78de8), Color::Hex(0x6a45d0)}};
    return paints[std::size_t(number) % std::size(paints)];
}

Vec2 OnCanvas(const Object& thing, Vec2 finger) {
    const Vec2 screen = thing.GetWorld().System<Stage>().Screen();
    return thing.GetInParents<Canvas>()->ToScreen(screen).Inverse() * finger;
}

}  // namespace english
