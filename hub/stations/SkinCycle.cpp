#include "hub/stations/SkinCycle.h"

#include <algorithm>
#include <charconv>
#include <sstream>

#include "foundation/helpers/Extensions.h"

namespace hub {

SkinCycle::SkinCycle(const std::string& saved, int count) : seen_(std::size_t(count)) {
    std::istringstream words(saved);
    std::string word;
    std::getline(words, word, '_');
    while (std::getline(words, word, '_')) {
        std::size_t index = 0;
        const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), index);
        if (error == std::errc() && end == word.data() + word.size() && index < seen_.size()) seen_[index] = true;
    }
}

int SkinCycle::Next(int last, engine::Random& random) {
    if (std::ranges::find(seen_, false) == seen_.end()) {
        seen_.assign(seen_.size(), false);
        seen_[std::size_t(last)] = true;
    }
    std::vector<int> pool;
    for (int i = 0; i < int(seen_.size()); ++i)
        if (!seen_[std::size_t(i)]) pool.push_back(i);
    const int next = foundation::Extensions::GetRandom(pool, random);
    seen_[std::size_t(next)] = true;
    return next;
}

std::string SkinCycle::Save() const {
    std::string text = "false";
    for (std::size_t i = 0; i < seen_.size(); ++i)
        if (seen_[i]) text += "_" + std::to_string(i);
    return text;
}

}  // namespace hub
