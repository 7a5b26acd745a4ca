#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/widgets/Button.h"
#include "foundation/events/EventData.h"

namespace engine {
class Label;
}
namespace ui {
class CodeBoxes;
}

namespace accounts {

/// Asks for the code that came by mail, and sends a new mail when none comes.
///
/// Which address waits for its code is kept on the device, so that the next start goes on where the last one ended.
class UserCodeValidator final : public engine::Component {
public:
    static constexpr char kTypeName[] = "accounts::UserCodeValidator";

    /// From now on this address waits.
    static void Initialize(const std::string& mail);
    /// None waits any more.
    static void ResetInfo();
    /// The address that waits.
    static std::optional<std::string> IsMidValidate();

    engine::Ref<ui::CodeBoxes> inputField;
    engine::Ref<engine::Label> addressText, responseText, resendTimeText;
    engine::Ref<engine::Button> resendButton, backButton;
    int resendUnlockTime = 30;  // seconds until another mail can be requested, and half as many after that one

    void Activate();
    void Deactivate();

private:
    void OnCreate() override;
    void TryValidateCode(const std::string& code);
    void OnValidateResponse(const foundation::EventData& data);
    void OnResendButtonPress();
    engine::Routine<> LockResend(int seconds);
    void SetActionButtons(bool on);

    std::string email_;
    bool isActive_ = false, isCheckingCode_ = false;
    engine::RoutineId lock_ = 0;
};

}  // namespace accounts
