#include "engine/video/VideoFile.h"

#include <dlfcn.h>

#include <stdexcept>

namespace engine {

std::unique_ptr<VideoFile> VideoFile::Open(const std::filesystem::path& module, const std::filesystem::path& film) {
    void* library = dlopen(module.c_str(), RTLD_NOW | RTLD_LOCAL);  // stays for good; a second time it is just found
    void* open = library ? dlsym(library, "OpenVideoFile") : nullptr;
    if (!open) throw std::runtime_error("No films can be shown: " + std::string(dlerror()));
    return std::unique_ptr<VideoFile>(reinterpret_cast<OpenVideoFileFunction*>(open)(film.c_str()));
}

}  // namespace engine
