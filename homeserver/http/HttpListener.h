#pragma once

#include <functional>
#include <memory>

namespace homeserver {

struct Reply;
struct Request;
class Troubles;

/// Speaks HTTP with the programs of this machine and with no other. Answers several at a time, each on a thread of
/// its own, from the constructor on until the destructor has returned.
class HttpListener final {
public:
    using Answer = std::function<Reply(const Request&)>;

    /// Port 0 takes a free one. Throws std::runtime_error when the port is taken.
    HttpListener(int port, Troubles& troubles, Answer answer);
    ~HttpListener();

    int Port() const;

private:
    class Server;
    std::unique_ptr<Server> server_;
};

}  // namespace homeserver
