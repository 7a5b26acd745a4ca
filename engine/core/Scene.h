#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Living.h"

namespace engine {

class Object;
class World;

/// A set of objects that come and go together.
class Scene final : public Living {
public:
    ~Scene();

    /// A new object at the top of the tree, after those that are there.
    Object& Add(std::string name);

    const std::string& Name() const { return name_; }
    World& GetWorld() const { return world_; }
    const std::vector<std::unique_ptr<Object>>& Roots() const { return roots_; }

private:
    friend class Object;
    friend class World;

    Scene(World& world, std::string name);

    World& world_;
    std::string name_;
    std::vector<std::unique_ptr<Object>> roots_;
};

/// What makes a scene. The app keeps a list of these, by name.
struct SceneRecipe {
    std::function<void(Scene&)> build;
    /// Asked once a frame before building: how much of the scene's content is in memory, up to 1. None: it needs none.
    std::function<float()> prepare = {};
};

}  // namespace engine
