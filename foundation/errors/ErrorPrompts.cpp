#include "foundation/errors/ErrorPrompts.h"

#include "engine/core/World.h"
#include "foundation/errors/ErrorManager.h"
#include "ui/Buttons.h"
#include "ui/Popup.h"

namespace foundation {
namespace {

void MakePrompt(ErrorManager& errors, ErrorType type, const ui::PopupOptions& look, ui::ButtonOptions button) {
    ui::Popup& popup = ui::MakePopup(errors, look);
    button.onClick = [&popup] { popup.Close(); };
    ui::Button(*popup.sheet, button);
    errors.ErrorEvents[type].Bind(popup, &ui::Popup::OpenByItself);
    popup.onClosed.Bind(errors, &ErrorManager::ExitErrorMsg);
}

}  // namespace

void MakeErrorPrompts(engine::Object& page) {
    engine::BuildScope building(page.GetWorld());
    ErrorManager& errors = page.Add<ErrorManager>();
    MakePrompt(errors, ErrorType::ConnectionLost,
               {.name = "ConnectionLost",
                .title = "Errors.Offline",
                .text = "Errors.OfflineHint",
                .picture = "errors/offline"},
               {.name = "TryAgain", .text = "Errors.TryAgain", .icon = "ui/refresh", .tone = ui::tone::go});
    MakePrompt(
        errors, ErrorType::ProtocolError,
        {.name = "ServerTrouble", .title = "Errors.Server", .text = "Errors.ServerHint", .picture = "errors/server"},
        {.name = "AskAgain", .text = "Errors.TryAgain", .icon = "ui/refresh", .tone = ui::tone::go});
    MakePrompt(
        errors, ErrorType::UpdateRequired,
        {.name = "UpdateRequired", .title = "Errors.TooOld", .text = "Errors.TooOldHint", .picture = "errors/too-old"},
        {.name = "Okay", .text = "Errors.Okay", .icon = "ui/check"});
    MakePrompt(errors, ErrorType::DiskFull,
               {.name = "DiskFull", .title = "Errors.Full", .text = "Errors.FullHint", .picture = "errors/full"},
               {.name = "Understood", .text = "Errors.Okay", .icon = "ui/check"});
}

}  // namespace foundation
