#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/show/Canvas.h"
#include "engine/show/Group.h"
#include "engine/show/Stage.h"
#include "engine/touch/tests/Box.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextField.h"
#include "ui/InputFieldSequencer.h"
#include "ui/LTRFitController.h"
#include "ui/Language.h"
#include "ui/SelectableElementBase.h"
#include "ui/WhatsInItPopUpScript.h"

namespace ui {
namespace {

using namespace engine;

class FormsAndPagesTest : public testing::Test {
protected:
    Object& Add(const char* name) { return world.ActiveScene().Add(name); }
    void Press(Key key) {
        world.System<Keys>().Press(key);
        world.System<Keys>().Release(key);
    }
    void Speak(bool rightToLeft) {
        world.System<Language>().Speak(
            {.find = [](const std::string&) { return nullptr; }, .rightToLeft = rightToLeft});
    }

    World world;
};

TEST_F(FormsAndPagesTest, KeysLeadThroughAFormToItsEnd) {
    world.System<Stage>().SetScreen({100, 100});
    Object& page = Add("page");
    page.Add<Canvas>().reference = {100, 100};
    std::vector<Ref<TextField>> fields;
    for (int i = 0; i < 3; ++i) {
        Object& field = page.Add("field");
        field.GetTransform().SetPosition({0, 20.f * float(1 - i)}).SetSize({100, 20});
        field.Add<Box>();
        fields.push_back(field.Add<TextField>());
    }
    std::string finished;
    auto& form = page.Add("form").Add<InputFieldSequencer>([&](InputFieldSequencer& sequencer) {
        sequencer.inputFields = fields;
        sequencer.OnFinish.Bind([&](const std::vector<std::string>& texts) {
            for (const std::string& text : texts) finished += text + ",";
        });
    });
    const auto selected = [&] {
        std::string numbers;
        for (int i = 0; i < 3; ++i)
            if (fields[std::size_t(i)]->Selected()) numbers += std::to_string(i);
        return numbers;
    };
    const auto tab = [&] {
        Press(Key::Tab);
        return selected();
    };
    for (const char* next : {"0", "1", "2", "0"}) EXPECT_EQ(tab(), next);
    Group& lock = page.Add<Group>();
    lock.interactive = false;
    EXPECT_EQ(tab(), "0");
    lock.interactive = true;
    form.StartSequence();
    EXPECT_EQ(tab(), "1");
    fields[1]->SetText("b");
    Press(Key::Return);
    EXPECT_EQ(selected(), "0") << "the first that is empty";
    fields[0]->SetText("a");
    fields[0]->EndEdit();
    EXPECT_EQ(selected(), "") << "the person went elsewhere";
    fields[2]->SetText("c");
    fields[2]->Select();
    EXPECT_EQ(finished, "");
    Press(Key::Return);
    EXPECT_EQ(finished, "a,b,c,");

    form.ClearFields();
    form.isSequential = true;
    fields[2]->Select();
    EXPECT_EQ(selected(), "0") << "one after another";
}

TEST_F(FormsAndPagesTest, AnIntroductionTurnsItsPagesAndStopsAtTheEnds) {
    std::vector<Ref<Object>> pages;
    for (int i = 0; i < 3; ++i) pages.push_back(Add("page"));
    Button &next = Add("next").Add<Button>(), &previous = Add("previous").Add<Button>(),
           &exit = Add("exit").Add<Button>();
    int exits = 0;
    auto& popup = Add("popup").Add<WhatsInItPopUpScript>([&](WhatsInItPopUpScript& script) {
        script.pages = pages;
        script.next = next;
        script.previous = previous;
        script.exitButton = exit;
        script.OnExit.Bind([&] { ++exits; });
    });
    const auto shown = [&] {
        std::string all = previous.GetObject().ActiveSelf() ? "<" : "";
        for (std::size_t i = 0; i < 3; ++i)
            if (pages[i]->ActiveSelf()) all += std::to_string(i);
        return all + (next.GetObject().ActiveSelf() ? ">" : "");
    };
    EXPECT_EQ(shown(), "0>");
    next.Click();
    EXPECT_EQ(shown(), "<1>");
    next.Click();
    popup.NextPage();
    EXPECT_EQ(shown(), "<2");
    previous.Click();
    previous.Click();
    popup.PreviousPage();
    EXPECT_EQ(shown(), "0>");
    exit.Click();
    EXPECT_EQ(exits, 1);
}

TEST_F(FormsAndPagesTest, AHandmadeSceneTurnsRoundAndBack) {
    Object &tree = Add("tree"), &arrow = Add("arrow"), &word = arrow.Add("word"), &sun = Add("sun"),
           &spot = Add("spot"), &left = Add("ltr only"), &right = Add("rtl only");
    tree.GetTransform().SetPosition({30, 5});
    sun.GetTransform().SetPosition({1, 2}).SetPivot({0, 0});
    spot.GetTransform().SetPosition({3, 4}).SetAnchor({1, 1});
    Add("fit").Add<LTRFitController>([&](LTRFitController& fit) {
        fit.mirrorObjects = {tree, nullptr};
        fit.flipObjects = {arrow};
        fit.unflipped = {word, sun};
        fit.anchorPairs = {{sun, spot}};
        fit.hierarchyOrder = {spot, tree};
        fit.ltrObjects = {left};
        fit.rtlObjects = {right};
    });
    const auto look = [&] {
        const auto number = [](float value) { return std::to_string(int(value)) + " "; };
        return number(tree.GetTransform().Position().x) + number(arrow.GetTransform().Scale().x) +
               number(word.GetTransform().ToWorld().a) + number(sun.GetTransform().Position().x) +
               number(sun.GetTransform().AnchorMin().x) + number(float(tree.SiblingIndex())) +
               (left.ActiveSelf() ? "ltr" : "") + (right.ActiveSelf() ? "rtl" : "");
    };
    world.Frame(0.02);
    const std::string before = look();
    EXPECT_EQ(before, "30 1 1 1 0 0 ltr");
    Speak(true);
    EXPECT_EQ(look(), "-30 -1 1 3 1 1 rtl");
    Speak(true);
    EXPECT_EQ(look(), "-30 -1 1 3 1 1 rtl");
    Speak(false);
    EXPECT_EQ(look(), before);
}

TEST_F(FormsAndPagesTest, AChoiceIsToldOnce) {
    Button& button = Add("button").Add<Button>();
    int told = 0;
    auto& choice = Add("choice").Add<SelectableElementBase>([&](SelectableElementBase& element) {
        element.selectButton = button;
        element.OnSelect.Bind([&] { ++told; });
        element.OnUnselect.Bind([&] { told += 10; });
    });
    button.Click();
    choice.SetSelect(true);
    EXPECT_EQ(told, 1);
    EXPECT_FALSE(button.Interactable()) << "it can't be unchosen by a tap";
    choice.Unselect();
    EXPECT_EQ(told, 11);

    choice.canDeselectOnPress = true;
    for (int click = 0; click < 2; ++click) button.Click();
    EXPECT_EQ(told, 22) << "chosen and let go";
}

}  // namespace
}  // namespace ui
