#pragma once

namespace foundation {

class MailOpener final {
public:
    /// The device's mail program, so that a parent can read what we have sent. Where there is none, a log line says so.
    static void OpenMail();
};

}  // namespace foundation
