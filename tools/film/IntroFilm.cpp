#include "tools/film/IntroFilm.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Picture.h"
#include "engine/sound/Speaker.h"
#include "shell/courses/SubjectPlace.h"
#include "ui/Celebration.h"
#include "ui/Page.h"
#include "ui/Picture.h"
#include "ui/Quilly.h"
#include "ui/SoundEffects.h"

namespace tools {
using namespace engine;
using ui::Pose;
namespace {

constexpr double kShot = 1.7, kChange = 0.4;  // seconds
constexpr float kWidth = Canvas::kLandscape.x;

/// Tells the story: each place comes in from the right while Quilly hops on.
class Director final : public Component {
public:
    std::vector<Ref<Object>> places;
    Ref<ui::Quilly> quilly;
    Ref<Object> ending;

private:
    void OnStart() override {
        GetObject().Get<Speaker>()->Play();
        StartRoutine(Play());
    }

    Routine<> Play() {
        static constexpr Pose kPoses[] = {Pose::Greet, Pose::Show, Pose::LookUp, Pose::Greet, Pose::Cheer};
        for (std::size_t i = 0; i < places.size(); ++i) {
            Object& place = *places[i];
            place.SetActive(true);
            if (i > 0) {
                GetWorld().System<ui::SoundEffects>().Play("ui/swoosh-in", 0.5f);
                place.GetTransform().SetPosition({kWidth, 0});
                Move(place, {}, kChange).SetEase(Ease::OutCubic);
                Move(*places[i - 1], {-kWidth / 3, 0}, kChange).SetEase(Ease::OutCubic);
            }
            Move(*place.FindBelow("Road"), {-160, 0}, kShot + kChange).SetEase(Ease::Linear);
            quilly->Hop();
            co_await Seconds(kShot / 2);
            if (i > 0) places[i - 1]->SetActive(false);  // nobody sees it any more
            quilly->Set(kPoses[i]);
            quilly->Hop();
            co_await Seconds(kShot / 2);
        }
        ending->SetActive(true);
        quilly->Set(Pose::Stand);
        quilly->Set(Pose::Cheer);
        GetWorld().System<ui::SoundEffects>().Play("ui/success", 0.8f);
        co_await Seconds(0.9);
        Speaker& music = *GetObject().Get<Speaker>();
        Change(*this, music.Volume(), 0.f, 1, [&music](float volume) { music.SetVolume(volume); });
    }
};

Object& AddPlace(Object& page, const std::string& subject) {
    const shell::CoursesThemeScriptable& theme = shell::ThemeOf(subject);
    Object& place = page.Add(subject);
    place.GetTransform().SetSize(Canvas::kLandscape);
    shell::AddFarPlace(place, theme);
    Object& road = place.Add("Road");
    road.GetTransform().SetSize(Canvas::kLandscape);
    shell::AddRoads(road, theme, 1);
    place.SetActive(false);
    return place;
}

Object& AddEnding(Object& page) {
    Object& ending = page.Add("Ending");
    ending.GetTransform().SetPosition({0, 60});
    ui::Celebration(ending);
    ui::Picture(ending, "covers/logo", {.name = "AppName", .position = {0, 250}});
    ending.SetActive(false);
    return ending;
}

}  // namespace

void BuildIntroFilm(Scene& scene) {
    Object& page = ui::Page(scene, "IntroFilm", Canvas::kLandscape);
    Director& director = page.Add<Director>();
    page.Add<Speaker>().SetSound("music/lively", "music");
    for (const char* subject : {"English", "Math", "Science", "Coding", "Space"})
        director.places.push_back(AddPlace(page, subject));
    director.ending = AddEnding(page);
    director.quilly = ui::AddQuilly(page, 560);
    director.quilly->GetTransform().SetPosition({0, -420});
}

}  // namespace tools
