#include "engine/web/WebClient.h"

#include <algorithm>
#include <exception>
#include <iterator>

#include "engine/core/Log.h"
#include "engine/core/WorkerThread.h"
#include "engine/data/Files.h"
#include "engine/web/Address.h"
#include "engine/web/Exchange.h"
#include "engine/web/NetworkThread.h"

namespace engine {
namespace {

constexpr std::string_view kFileScheme = "file://";

void Fail(WebResult& result, WebResult::Kind kind, std::string error) {
    result.kind = kind;
    result.error = std::move(error);
}

/// The rest of the address is a path as it stands, or a percent-encoded one.
void ReadFile(Exchange& exchange, const Files& files) {
    const std::string path = exchange.request.address.substr(kFileScheme.size());
    auto bytes = files.Read(files.Exists(path) ? path : PercentDecode(path));
    if (!bytes) return Fail(exchange.result, WebResult::Kind::ConnectionError, "there is no such file");
    exchange.result.kind = WebResult::Kind::Success;
    exchange.result.body = std::move(*bytes);
}

std::any Decode(const WebRequest& request, const std::string& body) {
    try {
        return request.decode(body);
    } catch (const std::exception&) {  // a picture that claims to be larger than memory, for example
        return {};
    }
}

void UseReply(Exchange& exchange, Files& files) {
    const WebRequest& request = exchange.request;
    WebResult& result = exchange.result;
    if (exchange.abandoned || !result.Ok()) return;
    if (!request.saveAs.empty() && !files.Save(request.saveAs, result.body))
        return Fail(result, WebResult::Kind::DataError, "the reply could not be saved");
    if (!request.decode) return;
    result.decoded = Decode(request, result.body);
    if (!result.decoded.has_value()) Fail(result, WebResult::Kind::DataError, "the reply could not be decoded");
}

}  // namespace

WebClient::WebClient(Files& files)
    : files_(files),
      worker_(std::make_unique<WorkerThread>()),
      network_(std::make_shared<NetworkThread>([this](const auto& exchange) { OnReply(exchange); })) {}

WebClient::~WebClient() = default;

WebCall WebClient::Send(WebRequest request, Callback callback) {
    auto exchange = std::make_shared<Exchange>(std::move(request));
    exchange->callback = std::move(callback);
    exchange->network = network_;
    sent_.push_back(exchange);
    if (!exchange->request.address.starts_with(kFileScheme)) {
        network_->Start(exchange);
    } else {
        worker_->Post([this, exchange] {
            ReadFile(*exchange, files_);
            UseReply(*exchange, files_);
            Finish(exchange);
        });
    }
    return WebCall(exchange);
}

void WebClient::OnReply(const std::shared_ptr<Exchange>& exchange) {
    if (!exchange->request.decode && exchange->request.saveAs.empty()) return Finish(exchange);
    worker_->Post([this, exchange] {
        UseReply(*exchange, files_);
        Finish(exchange);
    });
}

void WebClient::Finish(const std::shared_ptr<Exchange>& exchange) {
    std::lock_guard lock(mutex_);
    finished_.push_back(exchange);
}

void WebClient::Tick() {
    {
        std::lock_guard lock(mutex_);
        std::ranges::move(finished_, std::back_inserter(due_));
        finished_.clear();
    }
    while (!due_.empty()) {  // one by one: a callback that throws doesn't take the next one's turn away
        const auto exchange = std::move(due_.front());
        due_.pop_front();
        if (!exchange->abandoned) Deliver(*exchange);
    }
    std::erase_if(sent_, [](const auto& exchange) { return exchange->done || exchange->abandoned; });
}

void WebClient::Deliver(Exchange& exchange) {
    const WebResult& result = exchange.result;
    if (!result.Ok()) LogWarning("request to " + HostAndPath(exchange.request.address) + " failed: " + result.error);
    exchange.done = true;
    if (const auto callback = std::move(exchange.callback)) callback(exchange.result);
}

float WebClient::Progress() const {
    float least = 1;
    for (const auto& exchange : sent_) least = std::min(least, exchange->progress.load());
    return least;
}

bool WebClient::Busy() const {
    return std::ranges::any_of(sent_, [](const auto& exchange) { return !exchange->done && !exchange->abandoned; });
}

}  // namespace engine
