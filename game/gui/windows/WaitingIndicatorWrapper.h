#pragma once

#include "engine/objects/Component.h"

class SpriteFromTexture;

// The visible part of a waiting indicator.
class WaitingIndicatorWrapper : public Component {
public:
    Ref<SpriteFromTexture> circle;
    std::string customPath;  // path of its picture in the resources; if empty, the edition's
    Event<> OnDestroyEvent;

    void WhenWoken() override;
    void WhenDestroyed() override { OnDestroyEvent(); }
};
