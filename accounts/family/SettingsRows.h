#pragma once

#include <functional>
#include <string>

namespace engine {
class Object;
class Row;
}  // namespace engine

namespace accounts {

// The lines of the parent's page.

inline constexpr float kSettingsWidth = 740;

/// A picture, a text, and what is added to it.
engine::Row& AddSetting(engine::Object& card, const std::string& name, const std::string& icon,
                        const std::string& text);
/// A child with its number, from 1, and a button that deletes it.
void AddChildLine(engine::Object& list, int number, const std::string& name, std::function<void()> onDelete);
/// The languages of the region; nothing where there is only one.
void AddLanguages(engine::Object& card, std::function<void()> onBeforeChange);
/// What is longer than the list can be scrolled. Gives the place of the lines.
engine::Object& AddScrollingList(engine::Object& card, float height);

}  // namespace accounts
