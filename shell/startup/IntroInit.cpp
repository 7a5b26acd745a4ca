#include "shell/startup/IntroInit.h"

#include "backend/requests/RequestCaller.h"
#include "engine/app/App.h"
#include "engine/motion/Moves.h"
#include "engine/show/Picture.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/language/LocalizationResolver.h"
#include "foundation/log/Logger.h"

namespace shell {
using namespace engine;
using foundation::Logger;

double IntroInit::FillTime() const {
    constexpr char kFirstLaunch[] = "APP::FIRST_LAUNCH";
    Preferences& preferences = GetWorld().System<Preferences>();
    if (preferences.GetInt(kFirstLaunch) == 1) return 0.5;
    preferences.SetInt(kFirstLaunch, 1);
    return 2;
}

Routine<> IntroInit::Run() {
    App& app = GetWorld().System<App>();
    app.SetAwake(true);
    app.Turn(Orientation::Portrait);
    if (auto* language = foundation::LocalizationResolver::Instance()) language->SpeakBuiltIn();
    Logger::Log(this, "Intro Start");
    const double fillTime = FillTime();
    co_await Seconds(0.35);
    intro->SetActive(true);
    co_await Seconds(0.15);
    co_await CheckConnection();

    Picture& fill = *loadingFill;
    Change(fill, fill.Fill(), 0.2f, fillTime, [&fill](float amount) { fill.SetFill(amount); });
    co_await Seconds(fillTime);
    co_await CheckConnection();

    Logger::Log(this, "Intro Done");
    const auto loading = GetWorld().Load(loginSceneName);
    if (!loading) co_return;
    co_await Until([loading] { return loading->Done(); });
    GetWorld().SetActiveScene(*GetWorld().FindScene(loginSceneName));
}

Routine<> IntroInit::CheckConnection() {
    Called online;
    backend::RequestCaller::Instance()->RequestConnectionCheck([notice = online.Notice()](bool) { notice(); });
    co_await online;
}

void IntroInit::DestroyIntroScene() {
    foundation::Extensions::DelayByFrame(*this, [this] {
        if (Scene* scene = GetWorld().FindScene(introSceneName)) GetWorld().Unload(*scene);
    });
}

}  // namespace shell
