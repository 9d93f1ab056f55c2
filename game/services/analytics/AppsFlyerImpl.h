#pragma once

#include <map>
#include <string>

#include "engine/objects/Component.h"

// Tells the service that finds out what brought a player here how far that player gets. None is linked in yet, so the events
// stand in the log.
class AppsFlyerImpl : public Component {
public:
    static inline Ref<AppsFlyerImpl> Instance;

    static void TrackRichEvent(const std::string& name, const std::map<std::string, std::string>& values = {});

    void WhenWoken() override;
};
