#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "foundation/containers/SelfOrganizingStack.h"
#include "shell/screens/Spaces.h"

namespace engine {
class Button;
class Picture;
class TextField;
}  // namespace engine
namespace ui {
class SelectableElementBase;
}

namespace accounts {

/// One question of several. Its button leads on once there is an answer.
class KidFeedbackStep : public engine::Component {
public:
    engine::Signal<> OnStepEnd;
    engine::Ref<engine::Button> continueButton;

    /// As if nobody had answered yet.
    virtual void EnterStep() = 0;
    virtual void Tell(shell::KidFeedbackInfo& info) const = 0;

protected:
    void OnCreate() override;
};

/// How does the child like it? It may also write something.
class ScoreAndContentStep final : public KidFeedbackStep {
public:
    struct Score {
        int value;
        engine::Ref<ui::SelectableElementBase> element;
    };
    std::vector<Score> scoreSelectables;
    engine::Ref<engine::TextField> contentInput;

    void EnterStep() override;
    void Tell(shell::KidFeedbackInfo& info) const override;

private:
    void OnCreate() override;
};

/// What does the child like best? There are as many answers as slots.
class FavSubjectsStep final : public KidFeedbackStep {
public:
    struct Option {
        std::string name, picture;
        engine::Ref<ui::SelectableElementBase> element;
    };
    std::vector<Option> options;
    std::vector<engine::Ref<engine::Picture>> favSlots;

    void EnterStep() override;
    void Tell(shell::KidFeedbackInfo& info) const override;

private:
    void OnCreate() override;
    void ShowSelections();

    foundation::SelfOrganizingStack<int> selections_;  // of `options`, in the order chosen
};

ScoreAndContentStep& AddScoreStep(engine::Object& sheet);
FavSubjectsStep& AddFavouritesStep(engine::Object& sheet);

}  // namespace accounts
