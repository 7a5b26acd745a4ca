#pragma once

#include <mutex>
#include <optional>
#include <string>

namespace httplib {
class Stream;
}

namespace homeserver {

/// A client's WebSocket, once it is open. One thread receives; any may send.
class WebSocket final {
public:
    /// What the server answers to the key of a client that wants to open one.
    static std::string Accept(const std::string& key);

    explicit WebSocket(httplib::Stream& connection) : connection_(connection) {}

    /// Whether something comes within that time.
    bool Wait(int milliseconds);
    /// Waits for the next message. None when the client has closed, has gone or says nothing for too long.
    std::optional<std::string> Receive();
    /// False when the client has gone.
    bool Send(const std::string& text);
    /// Says goodbye. The client answers with its own.
    void Close();

private:
    enum class Kind { Continuation = 0, Text = 1, Binary = 2, Close = 8, Ping = 9, Pong = 10 };
    struct Frame {
        Kind kind;
        bool isLast;
        std::string content;
    };

    std::optional<Frame> ReceiveFrame();
    std::optional<std::string> Read(std::size_t count);
    bool Send(Kind kind, const std::string& content);

    httplib::Stream& connection_;
    std::mutex sending_;
    bool isClosed_ = false;  // by us; guarded by the mutex
};

}  // namespace homeserver
