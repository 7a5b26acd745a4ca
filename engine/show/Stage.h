#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Geometry.h"

namespace engine {

class Graphic;
class Mask;
class Object;
class Painter;
class World;

/// What is on the screen now: every graphic in the order of drawing, with its place in pixels from the lower left
/// corner.
class Stage final {
public:
    explicit Stage(World& world) : world_(world) {}

    void SetScreen(Vec2 pixels);
    Vec2 Screen() const { return screen_; }

    void Draw(Painter& painter);
    /// The graphic that a finger at this point meets; none when it meets nothing.
    Graphic* Touched(Vec2 point);
    /// Leads from points around the object's pivot to pixels, through its canvas or the frontmost camera.
    Affine ToScreen(const Object& object) const;

    struct Item {
        const Graphic* graphic;
        Affine toScreen;
        float alpha;  // of all groups around it
        int order;
        int cut;         // index of the innermost mask around it, or -1
        bool touchable;  // no group lets touches through here
    };
    const std::vector<Item>& Items();

private:
    struct Cut {
        const Mask* mask;
        Affine toScreen;
        int outer;  // the mask around this one, or -1
    };
    struct Surroundings {
        Affine view;
        float alpha = 1;
        int cut = -1;
        bool touchable = true;
    };

    void Collect();
    void CollectWorld(const Affine& view);
    void CollectObject(const Object& object, Surroundings around);
    /// Whether one of the masks hides what is at the point.
    bool Cuts(int cut, Vec2 point) const;
    void ChangeCut(Painter& painter, int from, int to) const;

    World& world_;
    Vec2 screen_{1080, 1920};
    std::uint64_t seenChanges_ = 0;
    std::vector<Item> items_;
    std::vector<Cut> cuts_;
};

}  // namespace engine
