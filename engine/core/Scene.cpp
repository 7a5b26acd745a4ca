#include "engine/core/Scene.h"

#include "engine/core/World.h"

namespace engine {

Scene::Scene(World& world, std::string name) : world_(world), name_(std::move(name)) {}

Scene::~Scene() = default;

Object& Scene::Add(std::string name) {
    Object& object = *roots_.emplace_back(new Object(*this, nullptr, std::move(name)));
    object.BeginLife();
    return object;
}

}  // namespace engine
