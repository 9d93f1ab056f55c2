#pragma once

#include <map>
#include <string>

#include "engine/base/Enum.h"
#include "engine/objects/Shared.h"
#include "game/foundation/tools/Json.h"

struct VehicleInfo;

// One-time offers for new players, available for a limited time. They come with the profile.
namespace BankKits {
ENUM(Type, Newbie)
ENUM(Content, Vehicle, Decal, Pattern)
ENUM(NewbieKits, VIPKit, GoldKit, VehicleKit)  // spare: nothing uses it

struct NewbieKitData {
    virtual ~NewbieKitData() = default;

    std::string ID;                                // of its product: "bravik.gold_kit"
    bool NeedToShow = false;                       // in the bank, while the kit is available
    long long AvailableFrom = 0, AvailableTo = 0;  // Unix seconds

    static bool Validate(const Json& kit);
};

struct NewbieKit : NewbieKitData {
    std::string TemplateName() const;  // "gold_kit"
    std::string TemplatePath() const;  // of its card in the bank
    std::string Page() const;          // "gold_kit_details"

    template <class Kit>
    const Kit* As() const {  // null if it is of another kind
        return dynamic_cast<const Kit*>(this);
    }
};

struct VIPKit : NewbieKit {
    static constexpr const char* PRODUCT_ID = "bravik.vip_kit";

    static Shared<NewbieKit> Create(const std::string& id, const Json& kit);  // null if a key is missing, as in the others
};

struct GoldKit : NewbieKit {
    static constexpr const char* PRODUCT_ID = "bravik.gold_kit";

    int DisplayedAmount = 0;            // all the gold that it gives, at once and day by day
    int DailyReward = 0, Duration = 0;  // gold per day, and for how many days

    static Shared<NewbieKit> Create(const std::string& id, const Json& kit);
};

struct VehicleKit : NewbieKit {
    static constexpr const char* PRODUCT_ID = "bravik.vehicle_kit";

    std::map<BankKits::Content, int> Content;  // ids in the catalogues of vehicles, decals and patterns
    Shared<VehicleInfo> Vehicle() const;       // null if the kit has none or the catalogue lacks it

    static Shared<NewbieKit> Create(const std::string& id, const Json& kit);
};

namespace Factory {
Shared<NewbieKit> Get(const std::string& id, const Json& kit);  // null for an unknown id
}
}
