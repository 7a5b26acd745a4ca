#pragma once

#include "accounts/flow/FlowPage.h"

namespace accounts {

class ChildForm;

/// Asks for the first child. It is added to the parent's account, with what was played on this device before there was
/// one. Without an account it is the child of this device.
class ChildDetailsPage final : public InputPage {
public:
    static constexpr char kTypeName[] = "accounts::ChildDetailsPage";

    engine::Ref<ChildForm> form;

    void OnPageEnter() override;
    void OnConfirm() override;

private:
    void OnEnable() override;
    void KeepOnDevice();
    engine::Routine<> AddToAccount();
};

}  // namespace accounts
