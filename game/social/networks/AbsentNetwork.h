#pragma once

#include "engine/objects/Component.h"
#include "game/social/networks/SocialService.h"

// Stand-in: a network that isn't built yet. Its start fails, so the hub offers it to nobody.
class AbsentNetwork : public Component, public SocialService {
public:
    void BeforeFirstFrame() override { InitializationFinished(*this, SocialInitializationState::Error); }
};

namespace SocialNetworks {
using Facebook = AbsentNetwork;
using OkMobile = AbsentNetwork;
using Vkontakte = AbsentNetwork;
using Odnoklassniki = AbsentNetwork;
using Moimir = AbsentNetwork;
}
