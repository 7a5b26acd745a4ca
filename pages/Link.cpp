#include "pages/Link.h"

#include <fcntl.h>
#include <glib-unix.h>
#include <unistd.h>

#include <cstdlib>
#include <string_view>

namespace wire {
namespace {

std::function<void(const std::string&)> listener;

gboolean Read(int, GIOCondition, void*) {
    static std::string heard;
    char bytes[4096];
    const ssize_t count = read(kLines, bytes, sizeof bytes);
    if (count <= 0) std::_Exit(0);
    heard.append(bytes, std::size_t(count));
    for (std::size_t end; (end = heard.find('\n')) != heard.npos;) {
        const std::string line = heard.substr(0, end);
        heard.erase(0, end + 1);
        listener(line);
    }
    return true;
}

}  // namespace

void Tell(const std::string& line) {
    const std::string whole = line + '\n';
    for (std::string_view rest = whole; !rest.empty();) {
        const ssize_t sent = write(kLines, rest.data(), rest.size());
        if (sent <= 0) std::_Exit(0);
        rest.remove_prefix(std::size_t(sent));
    }
}

void Listen(std::function<void(const std::string&)> onLine) {
    listener = std::move(onLine);
    g_unix_fd_add(kLines, GIOCondition(G_IO_IN | G_IO_HUP), Read, nullptr);
}

}  // namespace wire
