#include "conversation_sdk/core/transport/LineReader.h"

#include <utility>

namespace kivo {

std::optional<std::string> LineReader::Next() {
    SkipNewline();
    const std::size_t end = text_.find_first_of(ends_, seen_);
    if (end == text_.npos) {
        text_.erase(0, std::exchange(begin_, 0));
        seen_ = text_.size();
        return {};
    }
    std::string line = text_.substr(begin_, end - begin_);
    wasReturn_ = text_[end] == '\r';
    begin_ = seen_ = end + 1;
    return line;
}

std::optional<std::string> LineReader::Rest() {
    SkipNewline();
    if (begin_ == text_.size()) return {};
    return std::exchange(text_, {}).substr(std::exchange(begin_, 0));
}

void LineReader::SkipNewline() {
    if (!wasReturn_ || begin_ == text_.size()) return;
    wasReturn_ = false;
    if (text_[begin_] == '\n') seen_ = ++begin_;
}

}  // namespace kivo
