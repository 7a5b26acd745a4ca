#pragma once

namespace engine {
class Object;
}

namespace accounts {

class FlowPage;

// The pages on which a parent comes in, each a template for the place of its name in the flow. Their pictures are in
// the atlas "onboarding".

FlowPage& MakeLoginPage(engine::Object& parent);
FlowPage& MakeRegistrationPage(engine::Object& parent);
/// For the code that came by mail.
FlowPage& MakeUserVerifyPage(engine::Object& parent);
/// A cheer for the new account.
FlowPage& MakeRegistrationCompletePage(engine::Object& parent);
/// On a child's own device: asks a parent to join.
FlowPage& MakeChildFlowPage(engine::Object& parent);

}  // namespace accounts
