#include "engine/sound/SoundBoard.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iomanip>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "engine/core/Log.h"
#include "engine/sound/SoundMixer.h"

namespace engine {
namespace {

constexpr double kLongestFade = 3600;  // seconds

float Kept(float decibels) {
    return decibels > SoundBoard::silence ? std::min(decibels, SoundBoard::loudest) : SoundBoard::silence;
}

float Gain(float decibels) {
    decibels = Kept(decibels);
    return decibels == SoundBoard::silence ? 0 : std::pow(10.f, decibels / 20);
}

void LogUnknown(const std::string& kind, const std::string& name) {
    LogWarning("The sound board has no " + kind + " \"" + name + "\"");
}

float Decibels(const std::string& word) {
    char* end = nullptr;
    const float decibels = std::strtof(word.c_str(), &end);
    if (end == word.c_str() || *end != 0) throw std::invalid_argument(word + " is not a number of decibels");
    return decibels;
}

void ReadLine(SoundBoard& board, const std::string& line) {
    std::istringstream stream(line.substr(0, line.find('#')));
    std::vector<std::string> words;
    for (std::string word; stream >> std::quoted(word);) words.push_back(word);
    if (words.empty()) return;

    const std::size_t count = words.size();
    if (words[0] == "group" && count == 2) return board.AddGroup(words[1]);
    if (words[0] == "group" && count == 4 && words[2] == "in") return board.AddGroup(words[1], words[3]);
    if (words[0] == "level" && count == 5 && words[2] == "of")
        return board.AddLevel(words[1], words[3], Decibels(words[4]));
    if (words[0] != "snapshot" || count % 2 != 0) throw std::invalid_argument("this line is not understood");

    std::map<std::string, float> groups;
    for (std::size_t i = 2; i < count; i += 2) groups[words[i]] = Decibels(words[i + 1]);
    board.AddSnapshot(words[1], groups);
}

}  // namespace

std::shared_ptr<SoundBoard> SoundBoard::Create(SoundMixer& mixer) {
    return std::shared_ptr<SoundBoard>(new SoundBoard(mixer));
}

std::shared_ptr<SoundBoard> SoundBoard::Load(SoundMixer& mixer, const std::filesystem::path& file) {
    auto board = Create(mixer);
    std::ifstream in(file);
    if (!in) LogError("Sound board " + file.string() + " is missing");
    std::string line;
    for (int number = 1; std::getline(in, line); ++number) try {
            ReadLine(*board, line);
        } catch (const std::invalid_argument& mistake) {
            LogError(file.string() + ":" + std::to_string(number) + ": " + mistake.what());
        }
    return board;
}

void SoundBoard::AddGroup(const std::string& name, const std::string& parent) {
    const SoundGroup* above = parent.empty() ? nullptr : &Existing(parent);
    if (!groups_.try_emplace(name, *this, above).second)
        throw std::invalid_argument("there is a group " + name + " already");
}

void SoundBoard::AddLevel(const std::string& name, const std::string& group, float decibels) {
    if (!levels_.try_emplace(name, NamedLevel{&Existing(group), Kept(decibels), 0}).second)
        throw std::invalid_argument("there is a level " + name + " already");
    SetLevel(name, decibels);
}

void SoundBoard::AddSnapshot(const std::string& name, const std::map<std::string, float>& groups) {
    Snapshot gains;
    for (const auto& [group, decibels] : groups) gains[&Existing(group)] = Gain(decibels);
    snapshots_[name] = std::move(gains);
}

std::shared_ptr<const SoundGroup> SoundBoard::Group(const std::string& name) {
    const auto found = groups_.find(name);
    if (found != groups_.end()) return {shared_from_this(), &found->second};
    LogUnknown("group", name);
    return nullptr;
}

const SoundBoard::NamedLevel* SoundBoard::FindLevel(const std::string& name) const {
    const auto found = levels_.find(name);
    if (found != levels_.end()) return &found->second;
    LogUnknown("level", name);
    return nullptr;
}

std::optional<float> SoundBoard::Level(const std::string& name) const {
    const NamedLevel* level = FindLevel(name);
    return level ? std::optional(level->decibels) : std::nullopt;
}

std::optional<float> SoundBoard::NormalLevel(const std::string& name) const {
    const NamedLevel* level = FindLevel(name);
    return level ? std::optional(level->normal) : std::nullopt;
}

bool SoundBoard::SetLevel(const std::string& name, float decibels) {
    if (!FindLevel(name)) return false;
    NamedLevel& level = levels_.at(name);
    std::lock_guard lock(mixer_.mutex_);
    level.decibels = Kept(decibels);
    level.group->gain_ = Gain(decibels);
    return true;
}

bool SoundBoard::ShowSnapshot(const std::string& name, double seconds) {
    const auto found = snapshots_.find(name);
    if (found == snapshots_.end()) {
        LogUnknown("snapshot", name);
        return false;
    }
    const auto frames = std::int64_t(std::clamp(seconds, 0., kLongestFade) * SoundMixer::rate);
    std::lock_guard lock(mixer_.mutex_);
    for (auto& [groupName, group] : groups_) {
        const auto gain = found->second.find(&group);
        group.FadeSnapshot(gain == found->second.end() ? 1 : gain->second, mixer_.now_, frames);
    }
    return true;
}

SoundGroup& SoundBoard::Existing(const std::string& group) {
    const auto found = groups_.find(group);
    if (found == groups_.end()) throw std::invalid_argument("there is no group " + group + " yet");
    return found->second;
}

}  // namespace engine
