#include "foundation/language/LanguageContainer.h"

#include <optional>
#include <stdexcept>

#include "engine/data/Text.h"

namespace foundation {
namespace {

class TableReader final {
public:
    explicit TableReader(LanguageContainer& language) : language_(language) {}

    void Read(char letter) {
        if (letter == '"')
            quoted_ = !quoted_;
        else if (letter == ',')
            EndCell(column_ + 1);
        else if (letter == '\n' && !quoted_ && column_ > 0)
            EndRow();
        else if (letter == ':' && column_ == 0)
            Obey(std::exchange(cell_, ""));
        else
            cell_ += letter;
    }

private:
    void EndCell(int nextColumn) {
        if (column_ == 0) key_ = cell_;
        if (column_ == 2) text_ = engine::ReplaceAll(engine::ReplaceAll(cell_, "&coma;", ","), "&quote;", "\"");
        cell_.clear();
        column_ = nextColumn;
    }

    void EndRow() {
        EndCell(0);
        const std::string key = std::exchange(key_, ""), text = std::exchange(text_, "");
        if (key.empty()) return;
        if (group_ && group_->Key.empty()) {
            group_->Key = key;
            return;
        }
        if (group_ && group_->Group.ContainsKey(key)) return;
        if (group_) group_->Group[key] = text;
        AddNew(language_.TextByKey, key, text);
    }

    void Obey(const std::string& directive) {
        if (!group_) {
            if (directive == "Group") group_.emplace();
        } else if (directive == "BW") {
            group_->Backwards = true;
        } else if (directive == "EndGroup") {
            if (group_->Key.empty()) throw std::invalid_argument("A group has no key.");
            AddNew(language_.GroupsByKey, group_->Key, *group_);
            group_.reset();
        }
    }

    template <class Value>
    static void AddNew(engine::OrderedMap<std::string, Value>& map, const std::string& key, const Value& value) {
        if (map.ContainsKey(key)) throw std::invalid_argument("\"" + key + "\" is there twice.");
        map[key] = value;
    }

    LanguageContainer& language_;
    int column_ = 0;
    bool quoted_ = false;
    std::string cell_, key_, text_;
    std::optional<TextGroup> group_;  // the open one
};

/// The third cell of the first line.
std::string CodeInHeader(const std::string& table) {
    const std::string header = table.substr(0, table.find('\n'));
    const auto first = header.find(','), second = header.find(',', first + 1);
    if (header.size() == table.size() || first == std::string::npos || second == std::string::npos)
        throw std::invalid_argument("[CSV]: CSV does not contain a language identifier!");
    return header.substr(second + 1, header.find(',', second + 1) - second - 1);
}

}  // namespace

LanguageContainer LanguageContainer::FromTable(const std::string& table) {
    const std::string text = engine::ReplaceAll(table, "\r", "");
    LanguageContainer language{.LanguageCode = CodeInHeader(text)};
    TableReader reader(language);
    for (char letter : text) reader.Read(letter);
    return language;
}

}  // namespace foundation
