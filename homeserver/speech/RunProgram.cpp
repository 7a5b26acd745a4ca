#include "homeserver/speech/RunProgram.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <stdexcept>

extern char** environ;

namespace homeserver {
namespace {

/// A file that is only in memory.
class MemoryFile final {
public:
    explicit MemoryFile(const std::string& content = "") {
        for (std::size_t written = 0; written < content.size();) {
            const ssize_t now = write(file_, content.data() + written, content.size() - written);
            if (now <= 0) throw std::runtime_error("There is no memory for what a program should read.");
            written += now;
        }
        lseek(file_, 0, SEEK_SET);
    }
    ~MemoryFile() { close(file_); }
    MemoryFile(const MemoryFile&) = delete;
    MemoryFile& operator=(const MemoryFile&) = delete;

    int Number() const { return file_; }
    std::string Content() const {
        std::string content(lseek(file_, 0, SEEK_END), 0);
        const ssize_t count = pread(file_, content.data(), content.size(), 0);
        content.resize(count > 0 ? count : 0);
        return content;
    }

private:
    const int file_ = memfd_create("program", MFD_CLOEXEC);
};

}  // namespace

std::string RunProgram(const std::vector<std::string>& words, const std::string& input) {
    const MemoryFile in(input), out;
    // The server's threads let no gentler signal through, and programs inherit that.
    std::vector<std::string> all{"timeout", "--signal=KILL", "30"};
    all.insert(all.end(), words.begin(), words.end());
    std::vector<char*> arguments;
    for (std::string& word : all) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, in.Number(), STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, out.Number(), STDOUT_FILENO);
    pid_t process = 0;
    int status = posix_spawnp(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (status == 0) waitpid(process, &status, 0);
    if (status != 0) throw std::runtime_error("The program \"" + words[0] + "\" is missing or failed.");
    return out.Content();
}

}  // namespace homeserver
