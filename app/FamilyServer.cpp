#include "app/FamilyServer.h"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <stdexcept>

extern char** environ;

namespace app {
namespace {

constexpr int kPauseMilliseconds = 500;  // before the next start

std::filesystem::path Program() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "homeserver" /
           "quillmont-homeserver";
}

/// 0 when it can't be started.
pid_t Spawn(std::vector<std::string> words, int input, int output) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, input, STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, output, STDOUT_FILENO);
    pid_t process = 0;
    const int error = posix_spawn(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    return error == 0 ? process : 0;
}

std::string ReadLine(int file) {
    std::string line;
    for (char letter = 0; read(file, &letter, 1) == 1 && letter != '\n';) line += letter;
    return line;
}

}  // namespace

FamilyServer::FamilyServer(const std::filesystem::path& data, const std::filesystem::path& content, int days)
    : command_{Program(), "--data", data, "--content", content, "--days", std::to_string(days), "--with-input"} {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error("The family server can't be started.");
    input_ = ends[0];
    life_ = ends[1];
    keeper_ = std::thread([this] { KeepRunning(); });
}

FamilyServer::~FamilyServer() {
    close(life_);
    keeper_.join();
    close(input_);
}

void FamilyServer::KeepRunning() {
    RunOnce();
    if (!hasAddress_)
        return firstAddress_.set_exception(
            std::make_exception_ptr(std::runtime_error("The family server didn't start: " + command_[0] + ".")));
    pollfd life{.fd = input_};
    while (poll(&life, 1, kPauseMilliseconds) == 0) {
        std::fputs("The family server has ended and is started again.\n", stderr);
        RunOnce();
    }
}

void FamilyServer::RunOnce() {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) return;
    const pid_t process = Spawn(command_, input_, ends[1]);
    close(ends[1]);
    const std::string address = ReadLine(ends[0]);
    if (!hasAddress_ && !address.empty()) {
        hasAddress_ = true;
        command_.insert(command_.end(), {"--port", address.substr(address.rfind(':') + 1)});
        firstAddress_.set_value(address);
    }
    if (process > 0) waitpid(process, nullptr, 0);
    close(ends[0]);
}

}  // namespace app
