#pragma once

#include <string>
#include <vector>

#include "game/link/catalogue/VehicleInfo.h"

// A camouflage or decal in the catalogue. Players rent it for one vehicle, and the price depends on that vehicle's group.
struct BodykitData : EntityData {
    BodykitData() = default;
    explicit BodykitData(const JsonPrefs& prefs);

    double lifetime = 0;  // hours
    std::vector<ProfileInfo::Price> pricesToGroups;
    VehicleInfo::Parameters parameters;  // gains, as fractions of the vehicle's base values

    ShopItemType Type() const override { return ShopItemType::None; }
    std::string Description() const override;  // its name: the text "PatternName_7" or "DecalName_7", or empty if there is none
    std::optional<ProfileInfo::Price> Price() override { return PriceWithCurrentVehicle(); }
    virtual float Damage() const { return Gain(VehicleInfo::VehicleParameter::Damage); }
    virtual float RocketDamage() const { return Gain(VehicleInfo::VehicleParameter::RocketDamage); }
    virtual float Armor() const { return Gain(VehicleInfo::VehicleParameter::Armor); }
    virtual float Speed() const { return Gain(VehicleInfo::VehicleParameter::Speed); }
    virtual float ROF() const { return Gain(VehicleInfo::VehicleParameter::RoF); }
    virtual float IRCMROF() const { return Gain(VehicleInfo::VehicleParameter::IRCMRoF); }

    // Empty if there is no price for the vehicle's group, which means that it can't be rented. 0 gold if no vehicle is installed.
    std::optional<ProfileInfo::Price> PriceWithCurrentVehicle();
    std::optional<ProfileInfo::Price> GetPriceForGroup(int index);  // from 0
    std::optional<ProfileInfo::Price> GetPrice(int vehicleGroup) { return GetPriceForGroup(vehicleGroup - 1); }

    std::string IdString() const;  // "07", its picture's name
    float LifetimeInSecondsFloat() const { return float(lifetime * 3600); }
    std::string FullLifetimeString() const;
    std::string RemainingLifetimeString();  // of the installed vehicle's rent; empty if it has none
    float Progress();                       // the remaining fraction of the lifetime, 1 at the start
    std::string GetBonusesText() const;

    // Spare: nothing calls these.
    std::optional<ProfileInfo::Price> DiscountedPriceWithCurrentVehicle() { return DiscountedPrice(); }
    std::optional<ProfileInfo::Price> GetDiscountedPriceForGroup(int index);
    std::optional<ProfileInfo::Price> GetPriceForCurrentVehicleGroup() { return PriceWithCurrentVehicle(); }
    double Lifetime() const { return lifetime; }

private:
    float Gain(VehicleInfo::VehicleParameter parameter) const;
};
