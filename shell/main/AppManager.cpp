#include "shell/main/AppManager.h"

#include "backend/content/CRCManager.h"
#include "backend/content/LoadingContent.h"
#include "backend/records/tree_data.h"
#include "engine/app/App.h"
#include "foundation/events/AppEventSystem.h"

namespace shell {
using namespace engine;
using foundation::AppEventSystem, foundation::EventID;

void AppManager::OnStart() {
    GetWorld().System<App>().SetAwake(true);
    AppEventSystem::Invoke(EventID::LobbyFlow::SessionStart);
    StartRoutine(Begin());
}

Routine<> AppManager::Begin() {
    gameInited_ = 0.5f;
    curriculum->FetchCRC();
    co_await Until([this] { return curriculum->IsReady(); });
    content->InitLoadingContent(curriculum->CRC->subjects);
    gameInited_ = 0.7f;
    co_await Seconds(1.5);
    gameInited_ = 1;
}

}  // namespace shell
