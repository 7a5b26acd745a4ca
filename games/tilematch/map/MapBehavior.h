#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/widgets/ScrollView.h"
#include "games/tilematch/map/MapChunkBehavior.h"

namespace ui {
class Counter;
}

namespace tilematch {

/// The way along all levels. It lies over the game and opens where the child has come to. Only the few pieces exist
/// that can be seen at once.
class MapBehavior final : public engine::Component {
public:
    static constexpr char kTypeName[] = "tilematch::MapBehavior";

    engine::Ref<engine::ScrollView> scroll;
    std::vector<engine::Ref<MapChunkBehavior>> loadedChunks;  // an even number: land of two kinds takes turns
    engine::Ref<ui::Counter> lives, coins;

    /// Any level can be tapped, also one that isn't reached yet.
    engine::Signal<int> OnLevelClicked;

    void Show(int maxReachedLevel);
    /// Coins that are new fly in.
    void ShowStock();
    void Hide();

private:
    void OnCreate() override;
    void ShowChunks();

    int maxReachedLevel_ = 0;
};

/// Hidden at first. What opens later comes up in front of it.
MapBehavior& AddMap(engine::Object& page, std::function<void()> onLeave);

}  // namespace tilematch
