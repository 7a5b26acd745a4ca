#include "engine/sound/Sounds.h"

#include <chrono>

#include "engine/core/Log.h"
#include "engine/sound/SoundClip.h"

namespace engine {

std::shared_ptr<const SoundClip> Sounds::Get(const std::string& name) {
    {
        std::lock_guard lock(mutex_);
        if (const auto found = clips_.find(name); found != clips_.end()) return found->second;
    }
    auto clip = SoundClip::Load(folder_ / (name + ".ogg"));
    std::lock_guard lock(mutex_);
    return clips_.try_emplace(name, std::move(clip)).first->second;
}

bool Sounds::Preload(const std::string& set) {
    auto& loading = preloads_[set];
    if (!loading.valid()) {
        loading = std::async(preloading_, [this, set] {
            std::error_code error;
            for (const auto& file : std::filesystem::directory_iterator(folder_ / set, error))
                Get(set + "/" + file.path().stem().string());
            if (error) LogWarning("Sound set " + (folder_ / set).string() + " is missing");
        });
    }
    if (preloading_ == std::launch::deferred) loading.wait();
    return loading.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

}  // namespace engine
