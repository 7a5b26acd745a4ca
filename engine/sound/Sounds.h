#pragma once

#include <filesystem>
#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

class SoundClip;

/// The app's own sounds by name: "ui/tap" is sounds/ui/tap.ogg in the content folder. Each is loaded when first needed
/// and then kept.
class Sounds final {
public:
    explicit Sounds(const std::filesystem::path& content) : folder_(content / "sounds") {}

    /// Nothing, and one log line in all, for a sound that is missing or broken.
    std::shared_ptr<const SoundClip> Get(const std::string& name);
    /// Loads all sounds of a set, such as "ui", on a thread of its own.
    void Preload(const std::string& set);

private:
    const std::filesystem::path folder_;
    std::mutex mutex_;
    std::map<std::string, std::shared_ptr<const SoundClip>> clips_;
    std::vector<std::future<void>> preloads_;  // last, so that they end before the rest goes
};

}  // namespace engine
