#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/objects/Component.h"

// Reports the player's progress to the attribution service, which finds out what brought players to the game. The service's key is
// "attributionKey" in ServerSettings.
class AppsFlyerImpl : public Component {
public:
    using Values = std::vector<std::pair<std::string, std::string>>;

    static inline Ref<AppsFlyerImpl> Instance;

    static void TrackRichEvent(const std::string& name, const Values& values = {});

    std::string appId;

    void WhenWoken() override;
};
