#include "conversation_sdk/voice/replies/SubtitleHandler.h"

#include <algorithm>

#include "conversation_sdk/voice/replies/Characters.h"

namespace kivo {

void SubtitleHandler::AddTextSentence(Caption caption) {
    std::lock_guard lock(mutex_);
    captions_.push_back(std::move(caption));
    if (current_ == captions_.size() - 1) Display();
}

void SubtitleHandler::AddSubtitleChunk(const Subtitles& subtitles) {
    std::lock_guard lock(mutex_);
    const std::size_t count =
        std::min({subtitles.chars.size(), subtitles.charStartTimesMs.size(), subtitles.charDurationsMs.size()});
    std::int64_t offset = TrackEnd(), before = 0;
    for (std::size_t i = 0; i < count; ++i) {
        if (i > 0 && subtitles.charStartTimesMs[i] == 0) offset = before;  // the times begin anew within the piece
        before = offset + subtitles.charStartTimesMs[i];
        // What isn't one character counts as a space. Of several spaces only the first counts.
        const std::u32string character = ToCharacters(subtitles.chars[i]);
        const bool isSpace = character.size() != 1 || character == U" ";
        if (isSpace && !track_.empty() && track_.back().isSpace) continue;
        track_.push_back({before, subtitles.charDurationsMs[i], isSpace});
    }
}

void SubtitleHandler::PlaybackTimeUpdated(float playbackTime) {
    std::lock_guard lock(mutex_);
    if (current_ >= captions_.size() || charactersShown_ == 0 || track_.size() < charactersShown_) return;
    const Character& last = track_[charactersShown_ - 1];
    if (playbackTime < float(last.startMs + last.durationMs) / 1000) return;
    ++current_;
    if (current_ < captions_.size()) Display();
}

void SubtitleHandler::ShowRestWithoutTimes() {
    std::lock_guard lock(mutex_);
    if (!track_.empty() || current_ + 1 >= captions_.size() || !captions_.back().isRest) return;
    current_ = captions_.size() - 1;
    Display();
}

void SubtitleHandler::Close() {
    std::lock_guard lock(mutex_);
    onDisplay_ = nullptr;
}

void SubtitleHandler::Display() {
    charactersShown_ += ToCharacters(captions_[current_].text).size();
    if (onDisplay_) onDisplay_(captions_[current_]);
}

}  // namespace kivo
