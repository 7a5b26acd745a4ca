#include "app/FamilyServer.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <stdexcept>
#include <vector>

extern char** environ;

namespace app {
namespace {

std::filesystem::path Program() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "homeserver" /
           "quillmont-homeserver";
}

}  // namespace

FamilyServer::FamilyServer(const std::filesystem::path& data, const std::filesystem::path& content) {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error("The family server can't be started.");
    std::vector<std::string> words{Program(), "--data", data, "--content", content, "--with-parent"};
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    const int error = posix_spawn(&process_, words[0].c_str(), &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);
    output_ = ends[0];
    if (error != 0) throw std::runtime_error("The family server is missing: " + words[0] + ".");
}

FamilyServer::~FamilyServer() {
    close(output_);
    if (process_ <= 0) return;
    kill(process_, SIGTERM);
    waitpid(process_, nullptr, 0);
}

const std::string& FamilyServer::Address() {
    if (!address_.empty()) return address_;
    for (char letter = 0; letter != '\n'; address_ += letter)
        if (read(output_, &letter, 1) != 1) throw std::runtime_error("The family server didn't start.");
    address_.pop_back();
    return address_;
}

}  // namespace app
