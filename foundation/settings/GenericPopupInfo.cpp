#include "foundation/settings/GenericPopupInfo.h"

#include <stdexcept>

#include "engine/data/Json.h"
#include "foundation/helpers/ReplyValues.h"

namespace foundation {
namespace {

/// Without a size it is all zeros: nothing to see.
RectTransformData Rectangle(const engine::Json& entry, const char* key) {
    const engine::Json& rectangle = entry.at(key);
    if (!rectangle.is_object()) throw std::invalid_argument(std::string("\"") + key + "\" is not an object");
    return RectTransformData::FromJson(rectangle).value_or(RectTransformData{});
}

}  // namespace

GenericPopupInfo GenericPopupInfo::FromJson(const engine::Json& entry) {
    const engine::Json* identifier = Present(entry, "identifier");
    return {.parentRectData = Rectangle(entry, "parent"),
            .imageRectData = Rectangle(entry, "background"),
            .identifier = identifier ? AsText(*identifier) : "no_identifier_found",
            .active = entry.at("active").get<bool>(),
            .repeats = AsNumber(entry.at("repeats")).value_or(0)};
}

}  // namespace foundation
