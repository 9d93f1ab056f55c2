#pragma once

#include <string>

#include "engine/objects/SceneObject.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/TextMesh.h"

// One effect on the own vehicle: its icon and the seconds left.
class IECell : public Component {
public:
    Ref<Sprite> sprite;
    Ref<TextMesh> timerTextMesh;

    int Timer() const { return timer; }
    void Timer(int seconds);
    void IconName(const std::string& name) { sprite->picture = name; }

private:
    int timer = 0;
};
