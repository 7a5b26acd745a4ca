#pragma once

#include <memory>
#include <utility>

namespace engine {

struct Exchange;
struct WebResult;

/// A request that was sent. Dropping it abandons the request: the connection is closed and no callback comes.
class [[nodiscard]] WebCall final {
public:
    WebCall() = default;
    explicit WebCall(std::shared_ptr<Exchange> exchange) : exchange_(std::move(exchange)) {}
    WebCall(WebCall&&) = default;
    WebCall& operator=(WebCall&& other);
    ~WebCall() { Cancel(); }

    void Cancel();

    bool Done() const;
    float Progress() const;  ///< of the reply, 0 to 1; stays 0 when the server doesn't tell its length
    WebResult& Result();     ///< once Done

private:
    std::shared_ptr<Exchange> exchange_;
};

}  // namespace engine
