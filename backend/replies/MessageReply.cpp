#include "backend/replies/MessageReply.h"

#include "backend/replies/Members.h"
#include "engine/data/Json.h"

namespace backend::DataConverter {

using engine::Json;

std::vector<ChildMessage> JsonDictToMessages(const Json& reply) {
    std::vector<ChildMessage> messages;
    for (const Json& message : List(reply))
        messages.push_back({.id = NumberIn(message, "id"),
                            .created = TextIn(message, "created"),
                            .toChild = TextIn(message, "to_child"),
                            .fromParent = TextIn(message, "from_parent"),
                            .parentMessage = TextIn(message, "parent_message"),
                            .parentEmoji = TextIn(message, "parent_emoji"),
                            .messageRead = FlagIn(message, "message_read")});
    return messages;
}

std::vector<MessageEmoji> JsonDictToMessageEmojis(const Json& reply) {
    std::vector<MessageEmoji> emojis;
    for (const Json& emoji : List(reply))
        emojis.push_back({.id = NumberIn(emoji, "id"),
                          .name = TextIn(emoji, "name"),
                          .active = FlagIn(emoji, "active"),
                          .icon_url = TextIn(emoji, "icon_url")});
    return emojis;
}

}  // namespace backend::DataConverter
