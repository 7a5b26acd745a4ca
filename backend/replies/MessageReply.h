#pragma once

#include <vector>

#include "backend/records/ChildMessage.h"
#include "engine/data/JsonForward.h"

namespace backend::DataConverter {

std::vector<ChildMessage> JsonDictToMessages(const engine::Json& reply);
std::vector<MessageEmoji> JsonDictToMessageEmojis(const engine::Json& reply);

}  // namespace backend::DataConverter
