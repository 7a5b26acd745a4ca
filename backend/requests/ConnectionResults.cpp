#include "backend/requests/ConnectionResults.h"

#include "engine/web/WebResult.h"

namespace backend {
namespace {

using enum foundation::ErrorType;

const struct {
    const char* words;
    RequestFailure failure;
} kRefusals[] = {
    {"update_required", {UpdateRequired, "update required"}},
    {"User is not verified", {NotVerified, "user is not verified"}},
    {"Not exist", {UserInvalid, "not exist"}},
    {"Ensure this field has at least 8 characters.", {ProtocolError, "ensure this field has at least 8 characters."}},
    {"user with this email already exists", {ProtocolError, "user with this email already exists"}},
    {"This password is too common", {ProtocolError, "This password is too common"}},
    {"Enter a valid email address.", {ProtocolError, "Enter a valid email address."}},
    {"This password is entirely numeric", {ProtocolError, "This password is entirely numeric"}},
};

}  // namespace

std::optional<RequestFailure> TestConnectionResults(const engine::WebResult& result) {
    const std::string reason = result.error + "\nResponse" + result.Text();
    if (result.kind == engine::WebResult::Kind::ConnectionError)
        return RequestFailure{ConnectionLost, "network error: " + reason};
    for (const auto& [words, failure] : kRefusals)
        if (result.body.find(words) != std::string::npos) return failure;
    if (result.Ok()) return std::nullopt;
    return RequestFailure{ProtocolError, "request error: " + reason};
}

}  // namespace backend
