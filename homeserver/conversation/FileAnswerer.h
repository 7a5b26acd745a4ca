#pragma once

#include <filesystem>

#include "homeserver/conversation/Answerer.h"

namespace homeserver {

/// Gives every child the same answer: the lines of a file, one JSON object each. "{name}" in them stands for the
/// child's name, and a line may say how long to wait before it:
///
///     {"type":"text","source_name":"interaction","text":"Hello, {name}!","wait_ms":200}
class FileAnswerer final : public Answerer {
public:
    explicit FileAnswerer(std::filesystem::path file) : file_(std::move(file)) {}
    std::unique_ptr<Turn> Begin(const TurnStart& start, Say say) override;

private:
    const std::filesystem::path file_;
};

}  // namespace homeserver
