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
    /// Whole sets are loaded on a thread of their own, or, for a run that must repeat exactly, by whoever asks.
    explicit Sounds(const std::filesystem::path& content, std::launch preloading = std::launch::async)
        : folder_(content / "sounds"), preloading_(preloading) {}

    /// Nothing, and one log line in all, for a sound that is missing or broken.
    std::shared_ptr<const SoundClip> Get(const std::string& name);
    /// Loads all sounds of a set, such as "ui", and tells whether it has: a scene can wait for it
    /// before it is built.
    bool Preload(const std::string& set);

private:
    const std::filesystem::path folder_;
    const std::launch preloading_;
    std::mutex mutex_;
    std::map<std::string, std::shared_ptr<const SoundClip>> clips_;
    std::map<std::string, std::future<void>> preloads_;  // last, so that they end before the rest goes
};

}  // namespace engine
