#pragma once

#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

namespace ServiceSettingsKeys {
ENUM(Service, VideoAds, GooglePlayGames, Steam)
ENUM(Field, GameID, RewardedZoneKey, GettingGoldEventKey, GettingSilverEventKey, SpendingGoldEventKey, SpendingSilverEventKey, AppId)
}

// The ids that outside services have issued for this game, as listed in the template ServiceIds. So far, only GPGSWrapper reads any.
class ServiceSettings : public Component {
public:
    struct Field {
        ServiceSettingsKeys::Field name{};
        std::string value;
    };
    struct Service {
        ServiceSettingsKeys::Service name{};
        std::vector<Field> fields;

        std::string Value(ServiceSettingsKeys::Field field) const;  // empty, and an error is logged, if there is no such field

        // Spare: nothing calls this.
        void Value(ServiceSettingsKeys::Field field, std::string value);  // throws std::out_of_range if there is no such field
    };

    static inline Ref<ServiceSettings> Services;  // the one for the whole run

    std::vector<Service> services;

    Service* Find(ServiceSettingsKeys::Service name);  // null if it isn't listed, which is logged

    void WhenWoken() override;
};
