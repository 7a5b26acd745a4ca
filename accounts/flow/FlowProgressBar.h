#pragma once

#include "engine/core/Component.h"

namespace ui {
class ProgressBar;
}

namespace accounts {

/// How far the parent has come with the flow. It stands above all pages and is seen only while one of them wants it.
/// Without a flow, nothing happens.
class FlowProgressBar final : public engine::Component {
public:
    engine::Ref<ui::ProgressBar> bar;

    static void EnableProgressBar();
    static void DisableProgressBar();
    /// From 0 to 1.
    static void UpdateProgressBar(float fraction);

private:
    void OnCreate() override;
    void Show(bool shown);

    static inline engine::Ref<FlowProgressBar> instance_;
};
FlowProgressBar& AddFlowProgressBar(engine::Object& page);

}  // namespace accounts
