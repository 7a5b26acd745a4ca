#pragma once

namespace engine {
class Object;
}

namespace accounts {

class FlowPage;

// The pages that a new family sees, apart from those around its account.

FlowPage& MakeLanguagePage(engine::Object& parent);
FlowPage& MakeIntroductionPage(engine::Object& parent);
/// Where a family says whether it is new, has an account, or only wants to play.
FlowPage& MakeWelcomePage(engine::Object& parent);
FlowPage& MakeWhatsIncludedPage(engine::Object& parent);
FlowPage& MakeQuizPage(engine::Object& parent);
FlowPage& MakePreparingPage(engine::Object& parent);
FlowPage& MakeChildDetailsPage(engine::Object& parent);

}  // namespace accounts
