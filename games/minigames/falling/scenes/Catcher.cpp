#include "games/minigames/falling/scenes/Catcher.h"

#include "engine/bodies/Body.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/show/Picture.h"
#include "games/minigames/falling/FallingObject.h"
#include "games/minigames/falling/GameManager.h"
#include "games/minigames/falling/ObjectCatcher.h"
#include "games/minigames/falling/Player.h"
#include "games/minigames/falling/PlayerSideCollider.h"
#include "games/minigames/falling/Wheel.h"
#include "games/minigames/falling/scenes/Parts.h"
#include "ui/Burst.h"
#include "ui/Finger.h"
#include "ui/Picture.h"

namespace minigames::FallingObjects {
using namespace engine;
namespace {

constexpr float kGround = -3.1f, kReach = 5.9f;
enum Order { kBehind = 1, kFalling, kInFront };

Collider& AddArea(Object& catcher, const char* name, Vec2 middle, Vec2 size) {
    Collider& area = catcher.Add(name).Add<Collider>();
    area.size = size;
    area.offset = middle;
    area.trigger = true;
    return area;
}

void AddWheel(Object& look, float x) {
    Object& wheel = ui::Picture(look, "falling/cart-wheel", {.position = {x, -92}, .order = kInFront});
    wheel.Add<Wheel>().radius = 46 * kPixel;
}

/// Painted on the grass beside the wheels.
void AddArrowHint(Object& look, GameManager& game, float side) {
    Object& arrow = ui::Picture(look, "falling/way", {.order = kBehind});
    arrow.GetTransform().SetScale({side, 0.75f});
    std::vector<Keyframe<Vec2>> way;
    for (int i = 0; i <= 10; ++i) way.push_back({i * 0.5, {side * (i % 2 ? 290.f : 240.f), -112}});
    arrow.Add<ClipPlayer>().AddState("Hint", Clip(5).Position("", way).Alpha("", {{0, 0}, {0.4, 1}, {4.4, 1}, {5, 0}}));
    arrow.SetActive(false);
    game.arrowHints.push_back(arrow);
}

/// Pushes the cart to and fro.
void AddHandHint(Object& look, GameManager& game) {
    Object& hand = ui::Finger(look, {.order = kInFront});
    hand.Add<ClipPlayer>().AddState(
        "Hint",
        Clip(5)
            .Position("", {{0, {4, -27}}, {0.8, {4, -27}}, {1.8, {174, -27}}, {3.2, {-166, -27}}, {4.2, {4, -27}}})
            .Alpha("", {{0, 0}, {0.4, 1}, {4.4, 1}, {5, 0}}));
    hand.SetActive(false);
    game.arrowHints.push_back(hand);
}

}  // namespace

Player& AddCatcher(Scene& scene, GameManager& game) {
    Object& catcher = scene.Add("Catcher");
    catcher.Add<Body>().kind = Body::Kind::Driven;
    Player& player = catcher.Add<Player>();
    player.game = game;
    player.leftDirection = {-kReach, kGround};
    player.rightDirection = {kReach, kGround};
    player.startHeightReference = kGround;
    catcher.GetTransform().SetPosition({0, kGround - 9});

    player.correctObjectsCollider = AddArea(catcher, "CorrectArea", {0, 1}, {2.4f, 0.7f});
    player.wrongObjectsCollider = AddArea(catcher, "WrongArea", {0, 0.7f}, {2, 0.4f});
    for (const float side : {-1.f, 1.f})
        AddArea(catcher, "Side", {side * 1.25f, 0.1f}, {0.2f, 0.6f}).GetObject().Add<PlayerSideCollider>().game = game;

    Object& look = catcher.Add("Look");
    player.look = look;
    Object& cart = AddPixels(look, "Cart");
    ui::Picture(cart, "ui/foot-shadow", {.position = {0, -136}, .width = 330, .order = kBehind});
    ui::Picture(cart, "falling/cart-back", {.order = kBehind});
    ui::Picture(cart, "falling/cart-front", {.order = kInFront}).touchable = true;
    player.smile = ui::Picture(cart, "falling/cart-smile", {.order = kInFront}).GetObject();
    player.frown = ui::Picture(cart, "falling/cart-frown", {.order = kInFront}).GetObject();
    player.frown->SetActive(false);
    AddWheel(cart, -78);
    AddWheel(cart, 78);
    game.correctEffect = ui::AddBurst(cart, {.position = {0, 90}, .order = kInFront});
    AddArrowHint(cart, game, -1);
    AddArrowHint(cart, game, 1);
    AddHandHint(cart, game);
    return player;
}

Object& AddObjectCatcher(Scene& scene, GameManager& game) {
    Object& ground = scene.Add("ObjectCatcher");
    ground.GetTransform().SetPosition({0, -8.5f});
    ground.Add<Body>().kind = Body::Kind::Still;
    Collider& area = ground.Add<Collider>();
    area.size = {60, 1};
    area.trigger = true;
    ground.Add<ObjectCatcher>().spawner = game.spawner;
    ground.SetActive(false);
    return ground;
}

FallingObject& AddFallingObject(Object& pool, GameManager& game) {
    Object& object = pool.Add("FallingObject");
    Body& body = object.Add<Body>();
    body.gravity = 0;
    Collider& shape = object.Add<Collider>();
    shape.shape = Collider::Shape::Circle;
    shape.size = {1.2f, 1.2f};
    shape.trigger = true;
    FallingObject& picture = object.Add<FallingObject>();
    picture.game = game;
    Object& look = AddPixels(object, "Look");
    Object& sprite = look.Add("Picture");
    sprite.Add<Picture>().SetOrder(kFalling);
    picture.sprite = sprite.Get<Picture>();
    picture.look = look;
    return picture;
}

}  // namespace minigames::FallingObjects
