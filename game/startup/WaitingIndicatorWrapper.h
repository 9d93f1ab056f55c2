#pragma once

#include "engine/objects/Component.h"

class SpriteFromTexture;

// What is seen of a waiting indicator.
class WaitingIndicatorWrapper : public Component {
public:
    Ref<SpriteFromTexture> circle;
    std::string customPath;  // of its picture in the resources; empty: the edition's
    Event<> OnDestroyEvent;

    void WhenWoken() override;
    void WhenDestroyed() override { OnDestroyEvent(); }
};
