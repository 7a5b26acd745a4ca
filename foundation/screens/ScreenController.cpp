#include "foundation/screens/ScreenController.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"

namespace foundation {
namespace {

std::string NamesOf(ScreenController::DisplayOptions options) {
    std::string names;
    for (const auto& [flag, name] :
         {std::pair{ScreenController::HEADER, "HEADER"}, std::pair{ScreenController::FOOTER, "FOOTER"},
          std::pair{ScreenController::HOST, "HOST"}})
        if (options & flag) names += (names.empty() ? "" : ", ") + std::string(name);
    return names.empty() ? "None" : names;
}

}  // namespace

void ScreenController::SetDisplayOptions(DisplayOptions options) {
    engine::LogInfo("SetDisplayOptions: " + NamesOf(currentDisplayOptions_));
    currentDisplayOptions_ = options;
    engine::LogInfo("SetDisplayOptions: " + NamesOf(currentDisplayOptions_));
}

void ScreenController::SetDisplayFlag(DisplayOptions flag, bool on) {
    currentDisplayOptions_ = DisplayOptions(on ? currentDisplayOptions_ | flag : currentDisplayOptions_ & ~flag);
}

UIScreen* ScreenController::SetActivePage(const std::type_info& type, const std::string& name) {
    for (const auto& page : allScreens)
        if (page) page->GetObject().SetActive(false);
    UIScreen* page = Show(type);
    if (page)
        currentScreen = *page;
    else
        engine::LogWarning("[ScreenController] Page type not found: " + name);
    return page;
}

UIScreen* ScreenController::Show(const std::type_info& type) {
    for (const auto& page : allScreens) {
        if (!page || TypeOf(*page) != type) continue;
        page->GetObject().SetActive(true);
        return page.Get();
    }
    return nullptr;
}

}  // namespace foundation
