#include "shell/explanations/scenes/ExplanationScene.h"

#include "backend/content/LoadingContent.h"
#include "backend/replies/CurriculumReply.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "foundation/settings/GlobalSettings.h"
#include "shell/courses/SubjectPlace.h"
#include "shell/explanations/LessonExplanationPanel.h"
#include "shell/games/GameHost.h"
#include "shell/games/IGame.h"
#include "ui/Page.h"

namespace shell {
using namespace engine;
namespace {

class ExplanationTester final : public Component, public IGame {
public:
    Ref<Object> page;

private:
    void OnStart() override {
        std::string lesson = "Math-1-1";
        GameHost* host = GetWorld().Find<GameHost>();
        if (host) lesson = host->InitComponent(*this).Values().front();
        StartRoutine([=, this]() -> Routine<> {
            co_await Until([] { return foundation::GlobalSettings::Current().SettingsAcquired; });  // may it speak?
            OnGameStart.Raise();
            if (Open(lesson)) co_return;
            LogError("The lesson " + lesson + " has no explanation.");
            if (host) host->OnGameFailed(*this);
        });
    }

    bool Open(const std::string& lesson) {
        const auto file =
            GetWorld().System<Files>().Read(GetWorld().System<Folders>().content / "curriculum/US_en.json");
        const backend::tree_data tree = backend::DataConverter::DeserializeCRCdata(Json::parse(file.value()));
        auto& content = GetObject().Add<backend::LoadingContent>();
        content.InitLoadingContent(tree.subjects);
        for (const backend::SubjectInfo& subject : tree.subjects)
            for (const backend::CourseInfo& course : subject.CoursesInfoList)
                for (const backend::LessonInfo& info : course.LessonList)
                    if (lesson == info.LessonUID)
                        return Show({subject.SubjectName, info.Title, info.MyIndex,
                                     content.GetInstructions(subject.SubjectUID, course.CourseUID, lesson,
                                                             lesson + "-Instructions")});
        return false;
    }

    bool Show(const Explanation& explanation) {
        if (explanation.pages.empty()) return false;
        Object& ground = AddGround(*page, "Ground");
        AddFarPlace(ground, ThemeOf(explanation.subject));
        AddRoads(ground, ThemeOf(explanation.subject), 1);
        LessonExplanationPanel& panel = ExplanationPanel(*page, explanation);
        panel.OnPlay.Add(*this, [this] { OnGameClose.Raise(); });
        panel.OnReturnToMain.Add(*this, [this](auto&) { OnGameClose.Raise(); });
        return true;
    }
};

}  // namespace

void BuildExplanationScene(Scene& scene) {
    Object& page = ui::Page(scene, "Explanation", Canvas::kLandscape);
    scene.Add("Tester").Add<ExplanationTester>().page = page;
}

}  // namespace shell
