#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/foundation/tools/Json.h"

// The push service's web API, at the address of the setting "push". Failures are logged, and nothing is retried.
class PushwooshRequestManager : public Component {
public:
    static constexpr const char* PUSHWOOSH_API_PATH = "/json/1.3";
    static inline Ref<PushwooshRequestManager> Instance;

    Task<> SetTagsAsync(std::string hardwareId);  // player, level and region, by which the developers choose who gets a message

    void WhenWoken() override { Instance = this; }

    // Spare: nothing calls these.
    Routine CreateMessage(Json notifications);
    Routine DeleteMessageApiRequest(std::string messageCode);
};
