#include "game/link/catalogue/BodykitData.h"

#include "engine/math/Maths.h"
#include "game/foundation/tools/Format.h"
#include "game/link/catalogue/DiscountInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/profile/VehicleUpgrades.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/ClockTexts.h"
#include "game/link/texts/Localizer.h"

using Parameter = VehicleInfo::VehicleParameter;

BodykitData::BodykitData(const JsonPrefs& prefs) : EntityData(prefs) {
    prefs.Read("lifetime", lifetime);
    parameters = {{Parameter::Armor, prefs.ValueFloat("armorGain")},
                  {Parameter::Damage, prefs.ValueFloat("damageGain")},
                  {Parameter::RocketDamage, prefs.ValueFloat("rocketDamageGain")},
                  {Parameter::Speed, prefs.ValueFloat("speedGain")},
                  {Parameter::RoF, prefs.ValueFloat("rofGain")},
                  {Parameter::IRCMRoF, prefs.ValueFloat("ircmRofGain")}};

    // The list has a price for each group. An entry without an amount doesn't mean 0: that group and all later ones have no price.
    for (const Json& one : prefs.ValueObjectList("pricesToGroups")) {
        if (JsonPrefs(one).ValueInt("value", -1) < 0) break;
        pricesToGroups.push_back(ProfileInfo::Price::FromDictionary(one));
    }
}

std::string BodykitData::Description() const {
    const std::string key = Format("{0}Name_{1}", ToString(Type()), id);
    return Localizer::ContainsKey(key) ? Localizer::GetText(key) : "";
}

float BodykitData::Gain(Parameter parameter) const {
    const auto found = parameters.find(parameter);
    return found == parameters.end() ? 0 : found->second;
}

std::optional<ProfileInfo::Price> BodykitData::PriceWithCurrentVehicle() {
    const auto vehicle = ProfileInfo::InstalledVehicleInfo();
    return vehicle ? GetPrice(vehicle->vehicleGroup) : ProfileInfo::Price::Gold(0);
}

std::optional<ProfileInfo::Price> BodykitData::GetPriceForGroup(int index) {
    if (index < 0 || index >= int(pricesToGroups.size())) return {};
    return pricesToGroups[index];
}

std::optional<ProfileInfo::Price> BodykitData::GetDiscountedPriceForGroup(int index) {
    const auto full = GetPriceForGroup(index);
    return full && HasActiveDiscount() ? discount->GetDiscountPrice(*full) : full;
}

std::string BodykitData::IdString() const {
    return Format("{0:D2}", id);
}

std::string BodykitData::FullLifetimeString() const {
    return Clock::GetRentString(static_cast<long long>(lifetime * 3600));
}

namespace {
const PurchasedPattern* Rented(BodykitData& bodykit) {
    const auto upgrades = ProfileInfo::InstalledVehicleUpgrades();
    return upgrades ? upgrades->GetPurchasedBodykit(bodykit.Type(), bodykit.id) : nullptr;
}
}

std::string BodykitData::RemainingLifetimeString() {
    const auto* rented = Rented(*this);
    return rented ? Clock::GetTimerString(static_cast<long long>(rented->RemainingTimeInSecondsFloat())) : "";
}

float BodykitData::Progress() {
    const auto* rented = Rented(*this);
    return rented && lifetime > 0 ? rented->RemainingTimeInSecondsFloat() / LifetimeInSecondsFloat() : 0;
}

std::string BodykitData::GetBonusesText() const {
    std::string text;
    for (Parameter parameter :
         {Parameter::Armor, Parameter::Damage, Parameter::RocketDamage, Parameter::Speed, Parameter::RoF, Parameter::IRCMRoF}) {
        const float gain = Gain(parameter);
        if (gain <= 0) continue;
        // Rockets and gun share the word "damage", and flares and gun share "rate of fire". If two such gains are equal, list only one.
        const bool hasSameWords = (parameter == Parameter::RocketDamage && gain == Gain(Parameter::Damage)) ||
                                  (parameter == Parameter::IRCMRoF && gain == Gain(Parameter::RoF));
        if (hasSameWords) continue;
        text += Format("{0}+{1}% {2}", text.empty() ? "" : "\n", RoundToInt(gain * 100),
                       Localizer::GetText(VehicleInfo::GetParameterLocKey(parameter)));
    }
    return text;
}
