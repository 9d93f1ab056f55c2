#pragma once

#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

namespace ServiceSettingsKeys {
ENUM(Service, VideoAds, GooglePlayGames, Steam)
ENUM(Field, GameID, RewardedZoneKey, GettingGoldEventKey, GettingSilverEventKey, SpendingGoldEventKey, SpendingSilverEventKey, AppId)
}

// The ids that outside services have issued for this game. The template ServiceIds lists them.
class ServiceSettings : public Component {
public:
    struct Field {
        ServiceSettingsKeys::Field name{};
        std::string value;
    };
    struct Service {
        ServiceSettingsKeys::Service name{};
        std::vector<Field> fields;

        std::string Value(ServiceSettingsKeys::Field field) const;        // without such a field an error is logged, and it is empty
        void Value(ServiceSettingsKeys::Field field, std::string value);  // without such a field it throws std::out_of_range
    };

    static inline Ref<ServiceSettings> Services;  // the one for the whole run

    std::vector<Service> services;

    Service* Find(ServiceSettingsKeys::Service name);  // null when it isn't listed, which is logged

    void WhenWoken() override;
};
