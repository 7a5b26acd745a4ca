#include "homeserver/store/Mailbox.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <stdexcept>
#include <system_error>

#include "homeserver/store/Database.h"

namespace homeserver {
namespace {

constexpr int kMost = 100;

std::string Name(int number) {
    char name[sizeof "2147483647.txt"];
    std::snprintf(name, sizeof name, "%04d.txt", number);
    return name;
}

[[noreturn]] void Fail(const std::filesystem::path& folder, std::error_code error) {
    const std::string why = "Cannot write mail into " + folder.string() + ": " + error.message();
    if (error == std::errc::no_space_on_device) throw DiskFull(why);
    throw std::runtime_error(why);
}

std::error_code LastError() { return {errno, std::generic_category()}; }

}  // namespace

void Mailbox::Send(const std::string& address, const std::string& secret, const std::string& words) {
    std::error_code error;
    std::filesystem::create_directories(folder_, error);
    if (error) Fail(folder_, error);
    int number = LastNumber() + 1;
    int file = -1;
    // A second server may use the same folder.
    while ((file = open((folder_ / Name(number)).c_str(), O_CREAT | O_EXCL | O_WRONLY | O_CLOEXEC, 0600)) < 0) {
        if (errno != EEXIST) Fail(folder_, LastError());
        ++number;
    }
    const std::string mail = secret + "\n\nTo: " + address + "\n" + words + "\n";
    const ssize_t written = write(file, mail.data(), mail.size());
    if (written != ssize_t(mail.size()))
        error = written < 0 ? LastError() : std::make_error_code(std::errc::no_space_on_device);
    close(file);
    if (error) {
        std::filesystem::remove(folder_ / Name(number));
        Fail(folder_, error);
    }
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
