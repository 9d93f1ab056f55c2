#pragma once

#include "engine/objects/Component.h"

// Stand-in: opens the game server's pages; it doesn't follow the player's clan yet.
class ClansManager : public Component {
public:
    static inline Ref<ClansManager> Instance;

    void OpenClansWebPage();  // the player's clan, or the search for one
    static void OpenAccountManagementWebPageStatic();

    void WhenWoken() override { Instance = this; }
};
