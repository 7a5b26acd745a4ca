#include "conversation_sdk/voice/replies/AsyncTextChunker.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "conversation_sdk/voice/replies/Characters.h"

namespace kivo {
namespace {

bool IsSplitter(char32_t character) { return std::u32string_view(U".?!;:\n").find(character) != std::u32string::npos; }
bool IsQuote(char32_t character) { return character == U'"' || character == U'\u201c' || character == U'\u201d'; }

bool EndsWithAbbreviation(std::u32string_view sentence) {
    constexpr std::u32string_view kAbbreviations[] = {U"Dr.", U"Mr.", U"Mrs.", U"Ms.", U"Etc.", U"Prof.",  U"Sr.",
                                                      U"Jr.", U"St.", U"Rev.", U"Lt.", U"Gov.", U"U.S.A.", U"U.S."};
    const std::u32string_view text = Trimmed(sentence);
    std::size_t begin = text.size();
    while (begin > 0 && !IsWhiteSpace(text[begin - 1])) --begin;
    return std::ranges::find(kAbbreviations, text.substr(begin)) != std::end(kAbbreviations);
}

/// "5years" is read as two words.
bool IsGlued(char32_t before, char32_t next) {
    return (IsLetter(before) && IsDigit(next)) || (IsDigit(before) && IsLetter(next));
}

std::string WithMarksClosed(std::string text) {
    for (const char mark : {',', '.', '!', '?', ':', ';'}) {
        const std::string apart{' ', mark};
        for (std::size_t at = 0; (at = text.find(apart, at)) != std::string::npos;) text.erase(at, 1);
    }
    return text;
}

}  // namespace

AsyncTextChunker::AsyncTextChunker(const CaptionsSettings& options) : options_(options) {
    if (options.NumSegments <= 0) throw std::invalid_argument("NumSegments must be greater than 0");
}

std::vector<std::string> AsyncTextChunker::OnDataLineReceived(std::string_view line) {
    const std::u32string characters = ToCharacters(line);
    if (Trimmed(characters).empty()) return {};
    buffer_ += characters;
    switch (options_.SplitBy) {
        case CaptionsSettings::SplitByEnum::SYMBOL:
            return TakeSymbols();
        case CaptionsSettings::SplitByEnum::WORD:
            return TakeWords();
        case CaptionsSettings::SplitByEnum::SENTENCE:
            break;
    }
    return TakeSentences();
}

std::vector<std::string> AsyncTextChunker::FlushRemainingChunks() {
    std::vector<std::string> rest;
    if (!waiting_.empty()) rest.push_back(TakeWaiting(waiting_.size()));
    if (!buffer_.empty()) rest.push_back(ToText(Trimmed(buffer_)));
    buffer_.clear();
    return rest;
}

std::string AsyncTextChunker::TakeWaiting(std::size_t count) {
    std::string joined = waiting_.front();
    for (std::size_t i = 1; i < count; ++i) joined += " " + waiting_[i];
    waiting_.erase(waiting_.begin(), waiting_.begin() + std::ptrdiff_t(count));
    return joined;
}

std::vector<std::string> AsyncTextChunker::TakeSentences() {
    CutSentences();
    std::vector<std::string> captions;
    const auto count = std::size_t(options_.NumSegments);
    while (waiting_.size() >= count) captions.push_back(TakeWaiting(count));
    return captions;
}

void AsyncTextChunker::CutSentences() {
    const std::u32string text = std::exchange(buffer_, {});
    const auto at = [&](std::size_t place) { return place < text.size() ? text[place] : U'\0'; };
    std::u32string sentence;
    bool isQuoted = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char32_t character = text[i];
        if (IsQuote(character)) isQuoted = !isQuoted;
        if (i > 0 && IsGlued(text[i - 1], character)) sentence += U' ';
        sentence += character;

        if (character == U'.' && at(i + 1) == U'.' && at(i + 2) == U'.') {
            sentence += U"..";
            i += 2;
            continue;
        }
        if (isQuoted || !IsSplitter(character) || (character == U'.' && at(i + 1) == U'\'')) continue;
        while (at(i + 1) == U'?' || at(i + 1) == U'!') sentence += text[++i];
        if (character == U'.' && EndsWithAbbreviation(sentence)) continue;

        waiting_.push_back(ToText(Trimmed(sentence)));
        sentence.clear();
        while (IsWhiteSpace(at(i + 1))) sentence += text[++i];
    }
    buffer_ = std::move(sentence);
}

std::vector<std::string> AsyncTextChunker::TakeSymbols() {
    std::vector<std::string> captions;
    const auto least = std::size_t(options_.NumSegments);
    while (buffer_.size() > least) {
        std::size_t cut = least;
        while (cut < buffer_.size() && !IsWhiteSpace(buffer_[cut]) && !IsPunctuation(buffer_[cut])) ++cut;
        captions.push_back(ToText(Trimmed(std::u32string_view(buffer_).substr(0, cut))));
        buffer_.erase(0, cut);
    }
    return captions;
}

std::vector<std::string> AsyncTextChunker::TakeWords() {
    std::vector<std::string> captions;
    std::u32string word;
    const auto end = [&] {
        if (word.empty()) return;
        waiting_.push_back(ToText(word));
        word.clear();
        if (waiting_.size() == std::size_t(options_.NumSegments))
            captions.push_back(WithMarksClosed(TakeWaiting(waiting_.size())));
    };
    for (const char32_t character : buffer_) {
        const bool isSpace = IsWhiteSpace(character) && character != U'\n', isAlone = IsSplitter(character);
        if (isAlone || isSpace) end();
        if (!isSpace) word += character;
        if (isAlone) end();
    }
    end();
    buffer_.clear();
    return captions;
}

}  // namespace kivo
