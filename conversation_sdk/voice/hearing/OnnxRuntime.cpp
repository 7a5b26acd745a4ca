#include "conversation_sdk/voice/hearing/OnnxRuntime.h"

#include <dlfcn.h>

#include <stdexcept>

namespace kivo {
namespace {

struct ApiBase {
    const void* (*getApi)(std::uint32_t version);
    const char* (*getVersion)();
};

constexpr std::uint32_t kApiVersion = 1;  // has all that is used here

}  // namespace

OnnxRuntime::OnnxRuntime(const std::filesystem::path& library) {
    void* const opened = dlopen(library.c_str(), RTLD_NOW | RTLD_LOCAL);
    void* const getBase = opened ? dlsym(opened, "OrtGetApiBase") : nullptr;
    if (!getBase) throw std::runtime_error("Nobody can be heard: " + std::string(dlerror()));
    const ApiBase* base = reinterpret_cast<const ApiBase* (*)()>(getBase)();
    functions_ = static_cast<void* const*>(base->getApi(kApiVersion));
    if (!functions_) throw std::runtime_error("Nobody can be heard: " + library.string() + " is too new");
}

void OnnxRuntime::Fail(Status* failure) const {
    const auto owned = Own(ReleaseStatus, failure);
    throw std::runtime_error(reinterpret_cast<const char* (*)(const Status*)>(functions_[GetErrorMessage])(failure));
}

}  // namespace kivo
