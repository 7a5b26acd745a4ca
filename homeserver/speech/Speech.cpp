#include "homeserver/speech/Speech.h"

#include <algorithm>
#include <cctype>
#include <cstdint>
#include <cstring>
#include <map>
#include <sstream>
#include <utility>
#include <vector>

#include "homeserver/Content.h"
#include "homeserver/http/Refusal.h"
#include "homeserver/speech/HebrewReader.h"
#include "homeserver/speech/Phones.h"
#include "homeserver/speech/RunProgram.h"

namespace homeserver {
namespace {

/// What the voice is told: a text, and how it says the words of it that it can't know.
struct Script {
    std::string text;
    std::map<std::string, std::string> phones;  // by word
};

Script WriteEnglish(std::string text) {
    static const std::vector<std::pair<std::string, std::string>> signs{
        {"\u2019", "'"},       {"\u2013", ", "},      {"\u2014", ", "},
        {"\u2212", " minus "}, {"\u00d7", " times "}, {"\u00f7", " divided by "}};
    for (const auto& [sign, words] : signs)
        for (auto place = text.find(sign); place != std::string::npos; place = text.find(sign, place + words.size()))
            text.replace(place, sign.size(), words);
    return {std::move(text), {}};
}

Script WriteHebrew(const std::string& text, const std::string& words) {
    Script script;
    for (const HebrewReader::Piece& piece : HebrewReader(words).Read(text)) {
        if (!piece.isSound) {
            script.text += piece.text;
            continue;
        }
        std::istringstream sounds(piece.text);
        for (std::string word; sounds >> word;) {
            std::string name = "heb" + word;  // unlike any word that the voice knows
            std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
            script.text += name + " ";
            script.phones[name] = ToPhones(word);
        }
    }
    return script;
}

/// The voice is clearer when it is played a little slower, and so lower, than it speaks. A WAVE file tells its rate in
/// its head.
std::string PlaySlower(std::string sound) {
    constexpr std::size_t kRate = 24;
    constexpr std::uint32_t kPlayed = 29760;  // of the voice's 32000
    if (sound.size() >= kRate + sizeof kPlayed) std::memcpy(&sound[kRate], &kPlayed, sizeof kPlayed);
    return sound;
}

std::string Perform(Script script) {
    std::erase_if(script.text, [](unsigned char byte) { return byte >= 0x80; });  // the voice would spell them
    if (std::ranges::none_of(script.text, [](unsigned char byte) { return std::isalnum(byte); })) return "";
    std::string preparation = "(begin (voice_cmu_us_slt_arctic_hts)";
    preparation += "(set! hts_engine_params (append hts_engine_params '((\"-r\" 0.88))))";  // slower
    for (const auto& [word, phones] : script.phones)
        preparation += "(lex.add.entry '(\"" + word + "\" nil " + phones + "))";
    preparation += ")";
    return RunProgram({"lame", "--quiet", "-V", "5", "-", "-"},
                      PlaySlower(RunProgram({"text2wave", "-eval", preparation}, script.text)));
}

}  // namespace

std::string Speak(const std::string& text, const std::string& language, const Content& content) {
    if (language.starts_with("en-")) return Perform(WriteEnglish(text));
    if (language.starts_with("he-")) return Perform(WriteHebrew(text, content.HebrewWords()));
    throw Refusal{400, "There is no voice for this language."};
}

}  // namespace homeserver
