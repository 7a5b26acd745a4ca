#include "tools/tables/TableRow.h"

#include <charconv>
#include <fstream>
#include <regex>
#include <sstream>

namespace tools {

const std::string& TableRow::Word(const std::string& what) {
    if (AtEnd()) place_.Fail("expected " + what);
    return words_[next_++];
}

int TableRow::Number(const std::string& what, int least, int most) {
    const std::string& word = Word(what);
    int value = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    if (error != std::errc() || end != word.data() + word.size() || value < least || value > most)
        place_.Fail("expected " + what + " from " + std::to_string(least) + " to " + std::to_string(most) + ", not \"" +
                    word + "\"");
    return value;
}

const std::string& TableRow::Day(const std::string& what) {
    static const std::regex shape("[0-9]{4}-(0[1-9]|1[0-2])-(0[1-9]|[12][0-9]|3[01])");
    const std::string& word = Word(what);
    if (!std::regex_match(word, shape)) place_.Fail("expected " + what + " such as 2026-01-31, not \"" + word + "\"");
    return word;
}

bool TableRow::Take(const std::string& word) {
    const bool isNext = !AtEnd() && words_[next_] == word;
    next_ += isNext;
    return isNext;
}

void TableRow::ExpectEnd() const {
    if (!AtEnd()) place_.Fail("\"" + words_[next_] + "\" is too much here");
}

std::vector<TableRow> ReadTable(const std::filesystem::path& file) {
    std::ifstream lines(file);
    if (!lines) Place{file}.Fail("the table cannot be read");
    std::vector<TableRow> rows;
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        std::istringstream rest(line.substr(0, line.find('#')));
        std::vector<std::string> words;
        for (std::string word; rest >> word;) words.push_back(word);
        if (!words.empty()) rows.emplace_back(Place{file, number}, std::move(words));
    }
    return rows;
}

}  // namespace tools
