#include "games/escaperoom/play/Speech.h"

#include "backend/requests/RequestCaller.h"
#include "backend/speech/TTSController.h"
#include "backend/speech/TTSInitializer.h"
#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Label.h"
#include "foundation/settings/GlobalSettings.h"
#include "ui/Labels.h"
#include "ui/Slab.h"

namespace EscapeRoom {
using namespace engine;
using backend::TTSController;

bool Speech::Say(const std::string& key) {
    if (!GetWorld().System<ui::Language>().Find(key)) return false;
    StopRoutines();
    ui::SetText(*words, key);
    bubble->SetActive(true);
    bubble->GetTransform().SetScale(0.9f);
    Scale(*bubble, 1, 0.25).SetEase(Ease::OutBack);
    Read(key);
    StartRoutine([this]() -> Routine<> {
        constexpr double kShown = 6;
        co_await Seconds(kShown);
        co_await Until([this] { return !isReading_; });
        bubble->SetActive(false);
    });
    return true;
}

void Speech::Read(const std::string& key) {
    if (!foundation::GlobalSettings::Current().enableTTS || !GetWorld().Find<TTSController>()) return;
    TTSController::CallTextToSpeech(GetWorld().System<ui::Language>().TextOf(key),
                                    WhileAlive(*this, [this] { isReading_ = false; }));
    isReading_ = true;  // set last, for the call ends what was read before
}

void Speech::Quiet() {
    StopRoutines();
    if (bubble) bubble->SetActive(false);
    if (isReading_) TTSController::CancelTextToSpeech();
}

Speech& AddSpeech(Object& page) {
    Object& object = page.Add("Speech");
    object.GetTransform().Stretch();
    Object& bubble = object.Add("Bubble");
    bubble.GetTransform().SetAnchor({0.5f, 1}).SetPosition({0, -96}).SetSize({1240, 132});
    ui::AddSlab(bubble, ui::slab::pill);
    Speech& speech = object.Add<Speech>();
    speech.bubble = bubble;
    speech.words =
        ui::Text(bubble, {.name = "Words", .size = ui::size::body, .align = TextAlign::Center, .smallestSize = 36});
    speech.words->GetTransform().Stretch(50, 8, 50, 8);
    bubble.SetActive(false);
    if (backend::RequestCaller::Instance()) object.Add<backend::TTSInitializer>().controller = backend::MakeSpeech;
    return speech;
}

}  // namespace EscapeRoom
