#include "games/english/spelling/SpellingRound.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/data/Text.h"
#include "games/english/lesson/EnglishText.h"
#include "games/english/lesson/MinigamesJsonParser.h"

namespace english {
using namespace MinigamesJsonParser;

SpellingRound SpellingRound::Read(const std::string& text) {
    SpellingRound round;
    const std::vector<std::string> parts = SplitFirst(text, COMMA_SEPARATOR, 2);
    for (const std::string& pair : engine::Split(parts[0], PAIR_SEPARATOR)) {
        const std::vector<std::string> words = SplitFirst(pair, QA_SEPARATOR, 2);
        if (words.size() == 2 && words[0].size() == words[1].size()) round.currentPairs.push_back({words[0], words[1]});
    }
    if (parts.size() > 1)
        for (const std::string& letter : engine::Split(parts[1], QA_SEPARATOR))
            if (!letter.empty()) round.options.push_back(engine::UpperCase(letter));
    return round;
}

std::vector<std::string> SpellingRound::DrawLetters(std::size_t blocks, engine::Random& random) const {
    std::vector<std::string> letters;
    for (const auto& [masked, word] : currentPairs)
        for (std::size_t i = 0; i < masked.size(); ++i)
            if (masked[i] == BLANK_CHAR) letters.emplace_back(1, word[i]);
    for (const std::string& option : options)
        if (letters.size() < blocks) letters.push_back(option);
    while (letters.size() < blocks) letters.emplace_back(1, char('A' + random.Whole(0, 26)));
    for (int left = int(letters.size()); left > 1; --left)
        std::swap(letters[std::size_t(random.Whole(0, left))], letters[std::size_t(left - 1)]);
    return letters;
}

}  // namespace english
