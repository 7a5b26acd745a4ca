#include "games/tilematch/map/MapBehavior.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "games/tilematch/rules/CurrencyController.h"
#include "games/tilematch/rules/LivesManager.h"
#include "games/tilematch/save/SaveController.h"
#include "ui/Corners.h"
#include "ui/Counter.h"
#include "ui/Picture.h"

namespace tilematch {
using namespace engine;
namespace {

constexpr int kChunks = 40;  // of five levels each
constexpr float kWay = MapChunkBehavior::kBeginning + float(kChunks) * MapChunkBehavior::kHeight;
constexpr int kSeenAtOnce = 4;
constexpr Color kMeadow = Color::Hex(0x86cf6c);

}  // namespace

void MapBehavior::OnCreate() {
    scroll->onScroll.Add(*this, [this](Vec2) { ShowChunks(); });
    for (const auto& chunk : loadedChunks)
        chunk->OnLevelClicked.Add(*this, [this](int level) { OnLevelClicked.Raise(level); });
}

void MapBehavior::ShowStock() {
    SaveController& saves = GetWorld().System<SaveController>();
    lives->Set(LivesManager(saves).Lives());
    const int amount = CurrencyController(saves).Get();
    if (amount > coins->Number())
        ui::CountUp(*coins, *scroll, amount);
    else
        coins->Set(amount);
}

void MapBehavior::Show(int maxReachedLevel) {
    constexpr float kCurrentLevelOffset = 0.4f;  // of the screen's height
    maxReachedLevel_ = std::min(maxReachedLevel, kChunks * MapChunkBehavior::kLevels - 1);
    GetObject().SetActive(true);
    for (std::size_t i = 0; i < loadedChunks.size(); ++i) loadedChunks[i]->Init(-2, 0);  // all look anew
    const float seen = scroll->GetTransform().Bounds().Size().y;
    const float below = MapChunkBehavior::HeightOf(maxReachedLevel_) - kCurrentLevelOffset * seen;
    scroll->ScrollTo({0, 1 - std::clamp(below / (kWay - seen), 0.f, 1.f)});
    ShowChunks();
    ShowStock();
}

void MapBehavior::Hide() { GetObject().SetActive(false); }

void MapBehavior::ShowChunks() {
    const float below = (1 - scroll->Fraction().y) * (kWay - scroll->GetTransform().Bounds().Size().y);
    const int lowest =
        std::clamp(int((below - MapChunkBehavior::kBeginning) / MapChunkBehavior::kHeight), 0, kChunks - kSeenAtOnce);
    for (int id = lowest; id < lowest + kSeenAtOnce; ++id)
        loadedChunks[std::size_t(id % kSeenAtOnce)]->Init(id, maxReachedLevel_);
}

MapBehavior& AddMap(Object& page, std::function<void()> onLeave) {
    Object& object = page.Add("Map");
    object.GetTransform().Stretch();
    object.Add<Picture>().SetColor(kMeadow);
    Object& window = object.Add("Window");
    window.GetTransform().Stretch();
    window.Add<Picture>().SetAlpha(0);
    Object& way = window.Add("Way");
    way.GetTransform()
        .SetAnchors({0, 1}, {1, 1})
        .SetPivot({0.5f, 1})
        .SetSize({0, kWay})
        .SetDirection(Direction::LeftToRight);
    ScrollView& scroll = window.Add<ScrollView>();
    scroll.content = way;

    std::vector<Ref<MapChunkBehavior>> chunks;
    for (int i = 0; i < kSeenAtOnce; ++i) chunks.push_back(AddMapChunk(way, i % 2 == 1));
    ui::CornerButton(object, ui::Corner::TopStart,
                     {.name = "LeaveMap", .icon = "ui/home", .tone = ui::tone::plain, .onClick = std::move(onLeave)});
    Object& counters = ui::CounterBar(object).GetObject();
    ui::Counter& coins = ui::AddCounter(counters, {.name = "Coins", .picture = "map/coin"});
    ui::Counter& lives = ui::AddCounter(counters, {.name = "Lives", .picture = "ui/heart"});
    lives.sign->Get<Picture>()->SetColor(ui::color::berry);
    MapBehavior& map = object.Add<MapBehavior>([&](MapBehavior& m) {
        m.scroll = scroll;
        m.loadedChunks = chunks;
        m.lives = lives;
        m.coins = coins;
    });
    object.SetActive(false);
    return map;
}

}  // namespace tilematch
