#pragma once

#include <memory>
#include <optional>
#include <stop_token>
#include <string>

#include "conversation_sdk/core/records/ServiceRecords.h"

// Requests whose reply is short. Each waits for it.

namespace kivo {

class IHttpService;

class PlainEndpoint {
protected:
    explicit PlainEndpoint(std::shared_ptr<IHttpService> http) : http_(std::move(http)) {}

    const std::shared_ptr<IHttpService> http_;
};

class AuthEndpoint final : PlainEndpoint {
public:
    explicit AuthEndpoint(std::shared_ptr<IHttpService> http) : PlainEndpoint(std::move(http)) {}
    AuthResponse SendRequest(const AuthRequest& request, std::stop_token stop) const;
};

class HealthEndpoint final : PlainEndpoint {
public:
    explicit HealthEndpoint(std::shared_ptr<IHttpService> http) : PlainEndpoint(std::move(http)) {}
    std::string SendRequest(std::stop_token stop) const;
};

class HealthGlobalEndpoint final : PlainEndpoint {
public:
    explicit HealthGlobalEndpoint(std::shared_ptr<IHttpService> http) : PlainEndpoint(std::move(http)) {}
    std::string SendRequest(std::stop_token stop, std::optional<float> timeoutSeconds) const;
};

class InterruptEndpoint final : PlainEndpoint {
public:
    explicit InterruptEndpoint(std::shared_ptr<IHttpService> http) : PlainEndpoint(std::move(http)) {}
    std::string SendRequest(const InterruptRequest& request, std::stop_token stop) const;
};

class ValuesEndpoint final : PlainEndpoint {
public:
    explicit ValuesEndpoint(std::shared_ptr<IHttpService> http) : PlainEndpoint(std::move(http)) {}
    std::string GetValues(const std::string& componentId, const std::string& conversationId,
                          std::stop_token stop) const;
    std::string PostValues(const std::string& componentId, const std::string& conversationId,
                           const ValuesRequest& request, std::stop_token stop) const;
};

}  // namespace kivo
