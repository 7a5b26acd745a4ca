#include "homeserver/store/Mailbox.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <stdexcept>

namespace homeserver {
namespace {

constexpr int kMost = 100;

std::string Name(int number) {
    char name[sizeof "2147483647.txt"];
    std::snprintf(name, sizeof name, "%04d.txt", number);
    return name;
}

}  // namespace

void Mailbox::Send(const std::string& address, const std::string& secret, const std::string& words) {
    std::filesystem::create_directories(folder_);
    int number = LastNumber() + 1;
    int file = -1;
    // A second server may use the same folder.
    while ((file = open((folder_ / Name(number)).c_str(), O_CREAT | O_EXCL | O_WRONLY | O_CLOEXEC, 0600)) < 0) {
        if (errno != EEXIST) throw std::runtime_error("Cannot write mail into " + folder_.string());
        ++number;
    }
    const std::string mail = secret + "\n\nTo: " + address + "\n" + words + "\n";
    const bool isWritten = write(file, mail.data(), mail.size()) == ssize_t(mail.size());
    close(file);
    if (!isWritten) throw std::runtime_error("Cannot write mail into " + folder_.string());
    std::filesystem::remove(folder_ / Name(number - kMost));
    log_("There is mail: " + (folder_ / Name(number)).string());
}

void Mailbox::ThrowAway(const std::string& address) {
    std::error_code missing;
    for (const auto& mail : std::filesystem::directory_iterator(folder_, missing)) {
        std::ifstream stream(mail.path());
        std::string secret, gap, receiver;
        std::getline(stream, secret), std::getline(stream, gap), std::getline(stream, receiver);
        if (receiver == "To: " + address) std::filesystem::remove(mail.path());
    }
}

int Mailbox::LastNumber() const {
    int last = 0;
    for (const auto& mail : std::filesystem::directory_iterator(folder_))
        last = std::max(last, std::atoi(mail.path().stem().c_str()));
    return last;
}

}  // namespace homeserver
