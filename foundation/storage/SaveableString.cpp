#include "foundation/storage/SaveableString.h"

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "foundation/log/Logger.h"

namespace foundation {
namespace {

engine::Files& Files() { return engine::World::Current().System<engine::Files>(); }

}  // namespace

std::filesystem::path SaveableString::FilePath() const {
    return engine::World::Current().System<engine::Folders>().data / fileName_;
}

void SaveableString::Save(const std::string& text, engine::Files::OnEnd onEnd) const {
    Files().SaveSoon(FilePath(), record_.Write(text), engine::FileAccess::OwnerOnly, std::move(onEnd));
}

bool SaveableString::Exists() const { return Files().Exists(FilePath()); }

std::string SaveableString::Load() const {
    if (!Exists()) {
        Logger::LogError(this, "File to load not found in path! " + FilePath().string());
        return "";
    }
    const auto bytes = Files().Read(FilePath());
    const auto text = bytes ? record_.Read(*bytes) : std::nullopt;
    if (!text) Files().KeepAside(FilePath());
    return text.value_or("");
}

void SaveableString::Wipe() const {
    if (!Exists()) return Logger::LogError(this, "File to delete not found in path! " + FilePath().string());
    if (Files().Remove(FilePath())) Logger::Log(this, "Delete string file " + fileName_ + " complete!");
}

}  // namespace foundation
