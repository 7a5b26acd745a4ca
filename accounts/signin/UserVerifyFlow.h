#pragma once

#include "accounts/flow/FlowPage.h"

namespace accounts {

class UserCodeValidator;

/// The page on which a parent types the code that came by mail.
class UserVerifyFlow final : public engine::Component {
public:
    engine::Ref<FlowPage> page;
    engine::Ref<UserCodeValidator> validator;
    FlowPreset loggedInFlow;   // where it goes on
    double delayToMail = 0.5;  // seconds until the device's mail program opens

private:
    void OnCreate() override;
    void OnPageEnter();
};

}  // namespace accounts
