#pragma once

#include <optional>

#include "engine/data/JsonForward.h"
#include "engine/math/Geometry.h"

namespace foundation {

/// How the backend lays out a rectangle: the values of an engine::Transform.
struct RectTransformData {
    engine::Vec2 anchoredPosition, sizeDelta, anchorMin, anchorMax, pivot;

    /// None without a "sizeDelta".
    static std::optional<RectTransformData> FromJson(const engine::Json& rectangle);

    bool operator==(const RectTransformData&) const = default;
};

}  // namespace foundation
