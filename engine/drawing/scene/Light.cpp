#include "engine/drawing/scene/Light.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(Light, Component, colour, intensity, range)

std::vector<Light*>& Light::All() {
    static std::vector<Light*> lights;
    return lights;
}

void Light::WhenEnabled() {
    All().push_back(this);
}

void Light::WhenDisabled() {
    std::erase(All(), this);
}
