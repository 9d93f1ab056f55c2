#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/social/networks/SocialSettings.h"

class BaseSprite;

// A row of the LinkAccountPage that shows a network's logo.
class NetworkRow : public Component {
public:
    std::vector<Ref<BaseSprite>> socialNetworkIcons;  // all show the same logo
    SocialNetworkIconType iconType = SocialNetworkIconType::linkPanel;

protected:
    void ShowLogo(SocialPlatform platform) const;
};
