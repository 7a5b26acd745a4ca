#include "ui/Page.h"

#include <span>

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "ui/Language.h"
#include "ui/Picture.h"

namespace ui {
using namespace engine;
namespace {

constexpr Vec2 kFoot{0.5f, 0};
constexpr float kLandscapeHill = 2460, kPortraitHill = 1500;  // widths that cover the widest screens

struct Plant {
    const char* picture;
    Vec2 foot;  // from the middle of the lower edge
    float width;
};
struct Layer {
    const char* hill;
    std::span<const Plant> plants;
};

constexpr Plant kLandscapeFar[]{{"backdrop/tree-tall", {-900, 515}, 110},
                                {"backdrop/tree-tall", {-815, 515}, 85},
                                {"backdrop/tree-round", {180, 530}, 110},
                                {"backdrop/tree-tall", {265, 525}, 90}};
constexpr Plant kLandscapeMiddle[]{{"backdrop/tree-round", {-150, 365}, 190},
                                   {"backdrop/bush", {-20, 375}, 170},
                                   {"backdrop/tree-tall", {850, 390}, 170},
                                   {"backdrop/tree-tall", {985, 390}, 130}};
constexpr Plant kLandscapeNear[]{{"backdrop/tree-round", {-780, 245}, 290}, {"backdrop/bush", {-600, 275}, 240},
                                 {"backdrop/bush", {690, 255}, 280},        {"backdrop/tree-round", {1090, 200}, 230},
                                 {"backdrop/flower-pink", {-450, 165}, 80}, {"backdrop/flower-white", {-365, 110}, 70},
                                 {"backdrop/flower-lilac", {-170, 75}, 80}, {"backdrop/flower-white", {230, 35}, 70},
                                 {"backdrop/flower-pink", {320, 15}, 80},   {"backdrop/flower-lilac", {880, 145}, 80},
                                 {"backdrop/flower-pink", {-980, 95}, 80}};
constexpr Plant kPortraitFar[]{{"backdrop/tree-tall", {-420, 740}, 120},
                               {"backdrop/tree-tall", {-325, 740}, 90},
                               {"backdrop/tree-round", {500, 725}, 130}};
constexpr Plant kPortraitMiddle[]{{"backdrop/tree-round", {330, 545}, 230},
                                  {"backdrop/bush", {180, 545}, 180},
                                  {"backdrop/tree-tall", {-640, 535}, 170}};
constexpr Plant kPortraitNear[]{{"backdrop/tree-tall", {-400, 330}, 190},   {"backdrop/bush", {-250, 355}, 230},
                                {"backdrop/bush", {480, 255}, 260},         {"backdrop/flower-pink", {-440, 190}, 100},
                                {"backdrop/flower-white", {-330, 155}, 85}, {"backdrop/flower-lilac", {-60, 180}, 95},
                                {"backdrop/flower-white", {200, 75}, 85},   {"backdrop/flower-pink", {310, 110}, 100},
                                {"backdrop/flower-lilac", {620, 150}, 95}};

constexpr Layer kLandscape[]{{"backdrop/landscape-far", kLandscapeFar},
                             {"backdrop/landscape-middle", kLandscapeMiddle},
                             {"backdrop/landscape-near", kLandscapeNear}};
constexpr Layer kPortrait[]{{"backdrop/portrait-far", kPortraitFar},
                            {"backdrop/portrait-middle", kPortraitMiddle},
                            {"backdrop/portrait-near", kPortraitNear}};

/// Lets a cloud sail to and fro for ever.
class Drifting final : public Component {
public:
    float way = 60;
    double seconds = 20;

private:
    void OnEnable() override {
        movement_.Stop();
        movement_ =
            Move(GetObject(), GetTransform().Position() + Vec2{way, 0}, seconds).SetEase(Ease::InOutSine).Swing();
    }
    void OnDisable() override { movement_.Stop(); }

    Tween movement_;
};

void AddCloud(Object& sky, const char* picture, Vec2 anchor, float way, double seconds) {
    Object& cloud = Picture(sky, picture, {.name = "Cloud", .anchor = anchor});
    Drifting& drifting = cloud.Add<Drifting>();
    drifting.way = way;
    drifting.seconds = seconds;
}

}  // namespace

Object& Page(Scene& scene, const std::string& name, Vec2 reference, int order) {
    BuildScope building(scene.GetWorld());
    Object& page = scene.Add(name);
    Canvas& canvas = page.Add<Canvas>();
    canvas.reference = reference;
    canvas.order = order;
    page.Add<FollowsReading>();
    return page;
}

Object& Backdrop(Object& page, bool landscape) {
    BuildScope building(page.GetWorld());
    Object& backdrop = page.Add("Backdrop");
    backdrop.GetTransform().Stretch().SetDirection(Direction::LeftToRight);
    Object& sky = backdrop.Add("Sky");
    sky.GetTransform().Stretch();
    sky.Add<engine::Picture>().SetSprite("backdrop/sky").touchable = false;

    Picture(sky, "backdrop/sun", {.anchor = {0.82f, 0.86f}});
    AddCloud(sky, "backdrop/cloud-large", {0.2f, 0.84f}, 90, 23);
    AddCloud(sky, "backdrop/cloud-small", {0.55f, 0.9f}, -70, 17);
    if (landscape) AddCloud(sky, "backdrop/cloud-small", {0.68f, 0.7f}, 60, 19);

    for (const Layer& layer : landscape ? kLandscape : kPortrait) {
        Object& hill = Picture(backdrop, layer.hill,
                               {.anchor = kFoot, .pivot = kFoot, .width = landscape ? kLandscapeHill : kPortraitHill});
        for (const Plant& plant : layer.plants)
            Picture(hill, plant.picture,
                    {.position = plant.foot, .anchor = kFoot, .pivot = kFoot, .width = plant.width});
    }
    return backdrop;
}

}  // namespace ui
