#pragma once

#include "engine/objects/SceneObject.h"

// A fan. Its first child is the wheel, which turns about its x axis. The fan may also blow particles.
class FanControl : public Component {
public:
    float speed = 1;           // degrees a second
    Vec3 axis = -Vec3::Right;  // spare: nothing reads it
    Ref<SceneObject> particleSystemTemplate;

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    Ref<SceneObject> child;
};
