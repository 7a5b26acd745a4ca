#include "games/escaperoom/play/Talk.h"

#include <utility>

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/Popup.h"

namespace EscapeRoom {
using namespace engine;

void Talk::Begin(const std::string& key, std::vector<std::string> speakers, std::function<void()> then) {
    key_ = key;
    speakers_ = std::move(speakers);
    next_ = 0;
    then_ = std::move(then);
    if (speakers_.empty()) return then_();
    Show();
    popup->OpenByItself();
}

void Talk::GoOn() {
    if (++next_ < speakers_.size()) return Show();
    popup->Close();
    if (const auto then = std::exchange(then_, nullptr)) then();
}

void Talk::Show() {
    const std::string& who = speakers_[next_];
    speaker->GetObject().SetActive(who != "nobody");
    if (who != "nobody") speaker->SetSprite("escaperoom/" + who);
    ui::SetText(*line, key_ + "." + std::to_string(next_ + 1));
}

Talk& AddTalk(Object& page) {
    ui::Popup& popup = ui::MakePopup(page, {.name = "Talk"});
    BuildScope building(page.GetWorld());
    Talk& talk = popup.GetObject().Add<Talk>();
    talk.popup = popup;
    talk.speaker = ui::Picture(*popup.sheet, "", {.name = "Speaker", .box = {420, 320}});
    talk.line = ui::Text(*popup.sheet, {.name = "Line", .size = ui::size::heading, .align = TextAlign::Center});
    ui::Button(
        *popup.sheet,
        {.name = "TalkOn", .icon = "ui/next", .tone = ui::tone::go, .width = 300, .onClick = [&talk] { talk.GoOn(); }});
    return talk;
}

}  // namespace EscapeRoom
