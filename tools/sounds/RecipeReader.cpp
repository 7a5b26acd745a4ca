#include "tools/sounds/RecipeReader.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <optional>
#include <sstream>
#include <stdexcept>

#include "engine/data/Text.h"
#include "tools/pictures/ContentError.h"
#include "tools/sounds/PartReader.h"
#include "tools/sounds/Words.h"

namespace tools {
namespace {

using Values = std::map<std::string, double>;

/// Reads "name value" for one of the names in `values`. What is not 0 from the start can't become 0.
void ReadValue(const std::string& text, Values& values) {
    std::istringstream words(text);
    std::string name, value, rest;
    words >> name >> value;
    const auto found = values.find(name);
    if (found == values.end()) {
        std::string known;
        for (const auto& [other, unused] : values) known += " " + other;
        throw std::invalid_argument("\"" + name + "\" is none of:" + known);
    }
    if (words >> rest) throw std::invalid_argument("\"" + rest + "\" is too much after " + name + " " + value);
    const double number = ReadNumber(value);
    if (number == 0 && found->second != 0) throw std::invalid_argument(name + " can't be 0");
    found->second = number;
}

/// Takes the lines of a file one after the other:
///     sound <name>
///         <setting> <value>
///         <instrument>, <option> <value>: <notes>
///             <more notes>
class Reader final {
public:
    explicit Reader(const std::filesystem::path& file) : file_(file) {}

    void Read(const std::string& line, int number) {
        const auto colon = line.find(':');
        if (line.starts_with("sound ")) return BeginSound(engine::Trim(line.substr(6)), number);
        if (recipes_.empty()) throw std::invalid_argument("a recipe begins with the word sound and a name");
        if (colon != line.npos) return BeginPart(line.substr(0, colon), line.substr(colon + 1), number);
        if (notes_) return ReadNotes(line);
        ReadValue(line, settings_);
    }

    std::vector<Recipe> Finish() {
        EndSound();
        return std::move(recipes_);
    }

private:
    void BeginSound(const std::string& name, int line) {
        EndSound();
        if (name.empty() || name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-") != name.npos)
            throw std::invalid_argument("a sound's name has only small letters, digits and -");
        if (std::ranges::find(recipes_, name, &Recipe::name) != recipes_.end())
            throw std::invalid_argument("there is a sound " + name + " already");
        recipes_.push_back({.name = name, .line = line});
        settings_ = {{"tempo", 60}, {"bar", 4}, {"loop", 0}, {"cut", 0}, {"volume", 100}, {"reverb", 0}};
    }

    void BeginPart(const std::string& head, const std::string& notes, int line) {
        EndPart();
        Values options = {{"volume", 100}, {"start", 0}, {"each", 1}, {"swell", 0}, {"fade", 0}, {"pedal", 0}};
        const auto pieces = Split(head, ',');
        for (std::size_t i = 1; i < pieces.size(); ++i) ReadValue(pieces[i], options);
        Part& part = recipes_.back().parts.emplace_back();
        part.instrument = pieces[0];
        part.line = line;
        part.volume = options["volume"] / 100;
        part.swell = options["swell"];
        part.fade = options["fade"];
        part.pedal = options["pedal"];
        notes_.emplace(part, options["start"], options["each"], settings_["bar"]);
        ReadNotes(notes);
    }

    void ReadNotes(const std::string& line) {
        std::istringstream words(line);
        for (std::string word; words >> word;) notes_->Read(word);
    }

    void EndPart() {
        if (notes_ && notes_->HasOpenBracket())
            throw ContentError(file_, recipes_.back().parts.back().line, "a bracket is never closed, as in )*2");
        notes_.reset();
    }

    void EndSound() {
        EndPart();
        if (recipes_.empty()) return;
        Recipe& recipe = recipes_.back();
        if (recipe.parts.empty()) throw ContentError(file_, recipe.line, recipe.name + " has no instrument");
        recipe.tempo = settings_["tempo"];
        recipe.volume = settings_["volume"] / 100;
        recipe.reverb = settings_["reverb"] / 100;
        recipe.cutSeconds = settings_["cut"];
        recipe.loopBeats = settings_["loop"] * settings_["bar"];
    }

    const std::filesystem::path& file_;
    std::vector<Recipe> recipes_;
    Values settings_;
    std::optional<PartReader> notes_;  // of the last part
};

}  // namespace

std::vector<Recipe> ReadRecipes(const std::filesystem::path& file) {
    std::ifstream text(file);
    if (!text) throw ContentError(file, 0, "the recipes cannot be read");
    return ReadRecipes(text, file);
}

std::vector<Recipe> ReadRecipes(std::istream& text, const std::filesystem::path& file) {
    Reader reader(file);
    int number = 0;
    for (std::string line; std::getline(text, line);) {
        ++number;
        const bool comment = engine::Trim(line).starts_with("#");
        line = engine::Trim(line.substr(0, line.find(" #")));  // F#4 is no comment
        if (line.empty() || comment) continue;
        try {
            reader.Read(line, number);
        } catch (const std::invalid_argument& mistake) {
            throw ContentError(file, number, mistake.what());
        }
    }
    return reader.Finish();
}

}  // namespace tools
