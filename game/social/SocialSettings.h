#pragma once

#include "engine/objects/Component.h"

// Where the social networks join the game. None is linked in yet, so it tells at once that the game runs without one.
class SocialSettings : public Component {
public:
    static bool IsWebPlatform() { return false; }  // the game runs inside a network's page

    void BeforeFirstFrame() override;
};
