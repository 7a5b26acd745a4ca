#include "shell/small/QuitButton.h"

#include "engine/app/App.h"
#include "engine/widgets/Button.h"
#include "foundation/log/Logger.h"

namespace shell {

void QuitButton::OnCreate() {
    bt->onClick.Add(*this, [this] { OnQuitPress.Raise(); });
    bt->GetObject().SetActive(isWanted);
}

void QuitButton::QuitGame() {
    foundation::Logger::Log("shell::QuitButton", "QUIT GAME PRESSED");
    GetWorld().System<engine::App>().Quit();
}

}  // namespace shell
