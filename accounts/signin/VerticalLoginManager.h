#pragma once

#include <memory>

#include "accounts/signin/SignInError.h"
#include "foundation/events/EventData.h"
#include "shell/startup/LoginHandler.h"

namespace backend {
struct ParentProfile;
}

namespace accounts {

/// Logs parents in and out for the pages of the flow, which it knows by its events only.
class VerticalLoginManager final : public shell::LoginHandler {
public:
    static constexpr char kTypeName[] = "accounts::VerticalLoginManager";

    /// Tells the flow who comes: a parent who is signed in, one whose code is still awaited, or nobody.
    void InitialSetup(const std::function<void()>& onSuccess) override;

private:
    /// What a parent shows to come in. The answer goes to the page that asked for it.
    enum class Proof { Password, Code };

    void OnCreate() override;
    void OnLoginRequest(const foundation::EventData& data);
    void OnCodeRequest(const foundation::EventData& data);
    void OnResetPasswordRequest(const foundation::EventData& data);
    void SendActivationEmail(const foundation::EventData& data);
    void OnLoginCancelled();

    void FetchParent(Proof proof, const std::string& email);
    void AdvanceFromLogin(Proof proof, const std::shared_ptr<backend::ParentProfile>& parent);
    void Refuse(Proof proof, const std::string& email, const std::string& message);
    void HandleLoginError(SignInError error, const std::string& message);
};

}  // namespace accounts
