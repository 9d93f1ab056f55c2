#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/objects/Component.h"

// Tells the service that finds out what brought a player here how far that player gets. Its key is "attributionKey" among the
// settings' services.
class AppsFlyerImpl : public Component {
public:
    using Values = std::vector<std::pair<std::string, std::string>>;

    static inline Ref<AppsFlyerImpl> Instance;

    static void TrackRichEvent(const std::string& name, const Values& values = {});

    std::string appId;

    void WhenWoken() override;
};
