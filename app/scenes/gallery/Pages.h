#pragma once

#include <functional>
#include <string>

#include "engine/layout/Line.h"

namespace app {

// The pages of the gallery. Each has two halves, which stand side by side or one below the other.

void AddWelcomePage(engine::Object& page);
void AddFormPage(engine::Object& page);
void AddChoicePage(engine::Object& page);
void AddShowPage(engine::Object& page);
void AddTouchPage(engine::Object& page);
void AddSceneryPage(engine::Object& page);
void AddMusicPage(engine::Object& page);
void AddPopupPage(engine::Object& page);
void AddReadingPage(engine::Object& page);
void AddGamePage(engine::Object& page);
void AddAnswerPage(engine::Object& page);
void AddPosePage(engine::Object& page);
/// What no screen of the app uses, and only its makers need.
void AddMakersPage(engine::Object& page);
/// What helps them to try a screen out.
void AddToolsPage(engine::Object& page);

// What the pages are made of.

inline constexpr engine::Vec2 kHalf{900, 700};

/// An empty half, on which things stand where they are put.
engine::Object& AddHalf(engine::Object& page, const std::string& name);
/// A half with a white sheet, on which things stand one below another.
engine::Column& AddCard(engine::Object& page, const std::string& name);
/// A picture in a place of its own, which is free to move about its middle.
engine::Object& AddPicture(engine::Object& parent, const std::string& picture, float size);

/// Does what has to wait until all of its object is there.
class Beginning final : public engine::Component {
public:
    std::function<void()> begin;

private:
    void OnStart() override { begin(); }
};

}  // namespace app
