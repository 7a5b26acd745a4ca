#pragma once

#include "engine/core/Component.h"

namespace backend {
class CRCManager;
class LoadingContent;
}  // namespace backend

namespace shell {

/// Runs the main scene, in which the children are at home.
class AppManager final : public engine::Component {
public:
    static constexpr char kTypeName[] = "shell::AppManager";

    engine::Ref<backend::CRCManager> curriculum;
    engine::Ref<backend::LoadingContent> content;

    /// How far the main scene has come with its start: 1 when it may be seen.
    float GameInited() const { return gameInited_; }

private:
    void OnStart() override;
    engine::Routine<> Begin();

    float gameInited_ = 0;
};

}  // namespace shell
