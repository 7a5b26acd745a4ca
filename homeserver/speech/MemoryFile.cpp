#include "homeserver/speech/MemoryFile.h"

#include <sys/mman.h>
#include <unistd.h>

#include <stdexcept>

namespace homeserver {

MemoryFile::MemoryFile(const std::string& content) : file_(memfd_create("program", MFD_CLOEXEC)) {
    for (std::size_t written = 0; written < content.size();) {
        const ssize_t now = write(file_, content.data() + written, content.size() - written);
        if (now <= 0) throw std::runtime_error("There is no memory for what a program should read.");
        written += now;
    }
    lseek(file_, 0, SEEK_SET);
}

MemoryFile::~MemoryFile() { close(file_); }

std::string MemoryFile::Content() const {
    std::string content(lseek(file_, 0, SEEK_END), 0);
    const ssize_t count = pread(file_, content.data(), content.size(), 0);
    content.resize(count > 0 ? count : 0);
    return content;
}

}  // namespace homeserver
