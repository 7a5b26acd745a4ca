#include "backend/records/EscapeRoomInfo.h"

#include <algorithm>
#include <iterator>

namespace backend {

int EscapeRoomInfo::GetIndex(const std::string& id) {
    static const char* const ids[] = {"Adv-FTK111990bf", "Adv-LL222022bf", "Adv-SO240722bf", "Adv-TC110955bf"};
    const auto place = std::ranges::find(ids, id);
    return place == std::end(ids) ? -1 : int(place - std::begin(ids));
}

}  // namespace backend
