#include "foundation/settings/RectTransformData.h"

#include "engine/data/Json.h"
#include "foundation/helpers/ReplyValues.h"

namespace foundation {
namespace {

float Coordinate(const engine::Json& point, const char* axis) {
    const engine::Json* value = Present(point, axis);
    return value ? AsFraction(*value).value_or(0) : 0;
}

engine::Vec2 Point(const engine::Json& rectangle, const char* key, engine::Vec2 byDefault) {
    const auto point = rectangle.find(key);
    if (point == rectangle.end()) return byDefault;
    return {Coordinate(*point, "x"), Coordinate(*point, "y")};
}

}  // namespace

std::optional<RectTransformData> RectTransformData::FromJson(const engine::Json& rectangle) {
    if (!rectangle.contains("sizeDelta")) return std::nullopt;
    constexpr engine::Vec2 kMiddle{0.5f, 0.5f};
    return RectTransformData{.anchoredPosition = Point(rectangle, "anchoredPosition", {}),
                             .sizeDelta = Point(rectangle, "sizeDelta", {}),
                             .anchorMin = Point(rectangle, "anchorMin", kMiddle),
                             .anchorMax = Point(rectangle, "anchorMax", kMiddle),
                             .pivot = Point(rectangle, "pivot", kMiddle)};
}

}  // namespace foundation
