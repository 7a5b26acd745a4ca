#pragma once

#include "shell/loading/LoadingScreen.h"

namespace shell {

/// Lets a scene's signals move the loading screen beside it. The app has no use for it yet.
class LoadingScreenController final : public engine::Component {
public:
    void AdvanceLoading(int current) {
        update_.current = current;
        Push();
    }
    /// From 0 to 1.
    void UpdateState(float fraction) { AdvanceLoading(int(fraction * 100)); }

private:
    void OnCreate() override {
        loadingScreen_ = GetObject().Get<LoadingScreen>();
        Push();
    }
    void Push() {
        if (loadingScreen_) loadingScreen_->UpdateLoading(update_);
    }

    engine::Ref<LoadingScreen> loadingScreen_;
    LoadingUpdate update_{.current = 0, .max = 100};
};

}  // namespace shell
