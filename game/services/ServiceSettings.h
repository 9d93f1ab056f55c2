#pragma once

#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/objects/Component.h"

namespace ServiceSettingsKeys {
ENUM(Service, VideoAds, GooglePlayGames, Steam)
ENUM(Field, GameID, RewardedZoneKey, GettingGoldEventKey, GettingSilverEventKey, SpendingGoldEventKey, SpendingSilverEventKey, AppId)
}

// The ids that outside services have issued for this game. They stand in its object's data; it lasts as long as the program.
class ServiceSettings : public Component {
public:
    struct Field {
        ServiceSettingsKeys::Field name{};
        std::string value;
    };
    struct Service {
        ServiceSettingsKeys::Service name{};
        std::vector<Field> fields;

        std::string Value(ServiceSettingsKeys::Field field) const;        // empty, and logged, when it has no such field
        void Value(ServiceSettingsKeys::Field field, std::string value);  // throws std::out_of_range then
    };

    static inline Ref<ServiceSettings> Services;

    std::vector<Service> services;

    Service* Find(ServiceSettingsKeys::Service name);  // none, and logged, when there is none

    void WhenWoken() override;
};
