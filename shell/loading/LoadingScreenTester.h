#pragma once

#include <vector>

#include "shell/loading/LoadingScreen.h"

namespace shell {

/// Feeds a loading screen with steps, to try it out. The app has no use for it yet.
class LoadingScreenTester final : public engine::Component {
public:
    engine::Ref<LoadingScreen> loadingScreen;
    std::vector<LoadingUpdate> updates;  // not empty

private:
    void OnEnable() override {
        StartRoutine([this]() -> engine::Routine<> {
            co_await engine::Seconds(1);
            for (std::size_t currentIndex = 0;; currentIndex = (currentIndex + 1) % updates.size()) {
                loadingScreen->UpdateLoading(updates[currentIndex]);
                co_await engine::Seconds(5);
            }
        });
    }
};

}  // namespace shell
