#pragma once

#include <sys/types.h>

#include <filesystem>
#include <string>

namespace app {

/// The family's server on this machine: a program of its own, which ends with this one.
class FamilyServer final {
public:
    /// Keeps the accounts in `data`. Throws std::runtime_error when it can't be started.
    FamilyServer(const std::filesystem::path& data, const std::filesystem::path& content);
    ~FamilyServer();
    FamilyServer(const FamilyServer&) = delete;
    FamilyServer& operator=(const FamilyServer&) = delete;

    /// Such as "http://127.0.0.1:41234". Waits until the server answers.
    const std::string& Address();

private:
    pid_t process_ = 0;
    int output_ = -1;  // the server says its address there
    std::string address_;
};

}  // namespace app
