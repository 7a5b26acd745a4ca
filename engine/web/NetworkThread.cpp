#include "engine/web/NetworkThread.h"

#include <curl/curl.h>

#include <utility>

#include "engine/web/Exchange.h"
#include "engine/web/Transfer.h"

namespace engine {
NetworkThread::NetworkThread(OnEnd onEnd)
    : onEnd_(std::move(onEnd)), multi_(Transfer::NewMulti()), thread_([this] { Run(); }) {}

NetworkThread::~NetworkThread() {
    stopping_ = true;
    Wake();
    thread_.join();
    curl_multi_cleanup(multi_);
}

void NetworkThread::Start(std::shared_ptr<Exchange> exchange) {
    {
        std::lock_guard lock(mutex_);
        fresh_.push_back(std::move(exchange));
    }
    Wake();
}

void NetworkThread::Wake() { curl_multi_wakeup(multi_); }

void NetworkThread::Run() {
    Transfer::PrepareThread();
    while (!stopping_) {
        StartFresh();
        DropAbandoned();
        int running = 0;
        curl_multi_perform(multi_, &running);
        EndFinished();
        constexpr int longest = 60'000;  // milliseconds; whatever happens wakes it
        curl_multi_poll(multi_, nullptr, 0, longest, nullptr);
    }
    transfers_.clear();
}

void NetworkThread::StartFresh() {
    std::lock_guard lock(mutex_);
    for (auto& exchange : fresh_) transfers_.push_back(std::make_unique<Transfer>(multi_, std::move(exchange)));
    fresh_.clear();
}

void NetworkThread::DropAbandoned() {
    std::erase_if(transfers_, [](const auto& transfer) { return transfer->GetExchange()->abandoned.load(); });
}

void NetworkThread::EndFinished() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        if (transfer->GoesOnAfter(message->data.result)) continue;
        onEnd_(transfer->GetExchange());
        std::erase_if(transfers_, [&](const auto& other) { return other.get() == transfer; });
    }
}

}  // namespace engine
