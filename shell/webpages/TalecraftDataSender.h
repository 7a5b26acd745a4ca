#pragma once

#include <optional>
#include <string>

#include "shell/webpages/OutOfAppScoreGatherer.h"

namespace shell {

/// Counts the stories that a child has finished, each once on a device, and has them told to the server.
class TalecraftDataSender final : public OutOfAppScoreGatherer {
public:
    static constexpr char kTypeName[] = "shell::TalecraftDataSender";
    static const std::string USER_STATE;  // how a message about a story begins
    static constexpr char COMPLETE_STORY_EVENT[] = "story_creation_completed";

    void GetMessage(const std::string& message) override;

private:
    static std::optional<std::string> DecodeMessage(const std::string& message);
    void HandleDecodedData(const std::string& story);
};

}  // namespace shell
