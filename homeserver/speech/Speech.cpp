#include "homeserver/speech/Speech.h"

#include <algorithm>
#include <cctype>
#include <cstdint>
#include <map>
#include <sstream>
#include <utility>
#include <vector>

#include "engine/data/Text.h"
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
            const std::string name = "heb" + engine::LowerCase(word);  // unlike any word that the voice knows
            script.text += name + " ";
            script.phones[name] = ToPhones(word);
        }
    }
    return script;
}

/// A WAVE file of one channel. The voice is clearer when it is played a little slower, and so lower, than the 32 kHz at
/// which it speaks.
std::string ToWave(const std::string& samples) {
    constexpr std::uint32_t kRate = 29760, kBytesPerSample = 2;
    const auto size = std::uint32_t(samples.size());
    const std::uint32_t format[]{1 | 1 << 16, kRate, kRate * kBytesPerSample, kBytesPerSample | 16 << 16};
    const auto bytes = [](const auto& numbers) {
        return std::string(reinterpret_cast<const char*>(&numbers), sizeof numbers);
    };
    return "RIFF" + bytes(size + 36) + "WAVEfmt " + bytes(std::uint32_t(sizeof format)) + bytes(format) + "data" +
           bytes(size) + samples;
}

std::string Perform(Script script) {
    std::erase_if(script.text, [](unsigned char byte) { return byte >= 0x80; });  // the voice would spell them
    if (std::ranges::none_of(script.text, [](unsigned char byte) { return std::isalnum(byte); })) return "";
    std::string preparation = "(begin (voice_cmu_us_slt_arctic_hts)";
    preparation += "(set! hts_engine_params (append hts_engine_params '((\"-r\" 0.88))))";  // slower
    for (const auto& [word, phones] : script.phones)
        preparation += "(lex.add.entry '(\"" + word + "\" nil " + phones + "))";
    preparation += ")";
    constexpr const char* reading = R"((begin
        (set! out (fopen "-" "wb"))
        (set! tts_hooks (list utt.synth (lambda (part) (wave.save.data.fp (utt.wave part) out 'raw nil))))
        (tts_file "-" nil)
        (fclose out)))";
    // By itself the reader would take ten times the memory, and as long to get it as to read a sentence.
    const std::string samples =
        RunProgram({"festival", "--heap", "1000000", "--batch", preparation, reading}, script.text);
    return RunProgram({"lame", "--quiet", "-V", "5", "-", "-"}, ToWave(samples));
}

}  // namespace

std::string Speak(const std::string& text, const std::string& language, const Content& content) {
    if (language.starts_with("en-")) return Perform(WriteEnglish(text));
    if (language.starts_with("he-")) return Perform(WriteHebrew(text, content.HebrewWords()));
    throw Refusal{400, "There is no voice for this language."};
}

}  // namespace homeserver
