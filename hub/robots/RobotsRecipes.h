#pragma once

#include <string>
#include <vector>

namespace engine {
class World;
}

namespace hub {

/// The robots that a child can build, and how much experience brings each of their parts: hub/robots.json, read once:
/// world.System<RobotsRecipes>().
struct RobotsRecipes final {
    explicit RobotsRecipes(engine::World& world);

    struct Part {
        std::string id;  // "pot-wheel", also its picture in the atlas robots
        int expToGetThePart = 0;
        float middle = 0;  // on the drawing, above the robot's feet
    };
    struct Robot {
        int index = 0;  // from 1
        std::string name;
        std::string face;         // the id of the part with the eyes
        std::vector<Part> parts;  // each is drawn over the ones before
        bool tiltsWhenMoving = false, isFlying = false;
    };
    std::vector<Robot> robots;
    std::vector<Part> allParts;  // in the order in which a child gets them
};

}  // namespace hub
