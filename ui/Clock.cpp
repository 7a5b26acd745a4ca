#include "ui/Clock.h"

#include "engine/core/World.h"
#include "ui/Corners.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/Slab.h"

namespace ui {
using namespace engine;

Clock AddClock(Object& page, const std::string& picture, float width) {
    BuildScope building(page.GetWorld());
    Object& object = page.Add("Timer");
    object.GetTransform().SetSize({284, 108});
    PlaceInCorner(object, Corner::TopEnd, {180, 120});
    object.Add<Slab>().SetLook(slab::pill);
    engine::Picture& dial = Picture(object, picture, {.position = {-84, 6}, .width = width});
    Label& time = Text(object, {.name = "Time",
                                .size = 58,
                                .font = FontType::Bold,
                                .align = TextAlign::Center,
                                .wrap = false,
                                .direction = TextDirection::LeftToRight});
    time.GetTransform().SetPosition({50, 3}).SetSize({170, 80});
    return {object, dial, time};
}

}  // namespace ui
