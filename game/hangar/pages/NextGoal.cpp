#include "game/hangar/pages/NextGoal.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/battle/connection/MapId.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/options/GameData.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hangar/armory/VehicleInfo.h"
#include "game/hangar/maps/MapInfo.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/vehicles/VehicleShop.h"

SCENE_CLASS(NextGoal, Component, lblName, lblHowFar, bar, sprVehicle, btnGoThere, GoThere)

// The next one by its price above all that he has; what he has passed over is no goal. Gold isn't earned in battles.
static Shared<VehicleInfo> NextVehicle() {
    const auto silver = [](VehicleInfo& one) {
        const auto price = one.Price();
        return price && price->currency == ProfileInfo::PriceCurrency::Silver ? price->value : 0;
    };
    int dearest = 0;
    for (const auto& [id, one] : GameData::vehicleInfos)
        if (one->IsPurchased()) dearest = std::max(dearest, silver(*one));

    Shared<VehicleInfo> next;
    for (const auto& [id, one] : GameData::vehicleInfos) {
        if (silver(*one) <= dearest || one->IsHidden() || one->IsComingSoon() || one->IsForVip()) continue;
        if (!next || silver(*one) < silver(*next)) next = one;
    }
    return next;
}

static Shared<MapInfo> NextMap() {
    Shared<MapInfo> next;
    for (const auto& [id, map] : GameData::allMapsDic)
        if (map->isEnabled && !map->IsAvailableByLevel() && id != MapId::random_map && (!next || map->mapLevel < next->mapLevel))
            next = map;
    return next;
}

void NextGoal::WhenWoken() {
    Dispatcher::Subscribe(EventId::ProfileMoneyChange, {this, &NextGoal::Refresh});  // a video may double what the battle has paid
}

void NextGoal::Refresh() {
    const auto next = NextVehicle();
    const auto map = NextMap();
    const int level = next ? next->AvailabilityLevel() : 0;
    object.Active(next || map);
    vehicle = 0;
    if (!next && !map) return;

    // 1. The map, if it comes first. A level opens it.
    const bool isVehicle = next && (!map || level <= map->mapLevel);
    sprVehicle->object.Active(isVehicle);
    if (!isVehicle) return ShowLevel(Localizer::GetText(ToString(map->id)), map->mapLevel);

    // 2. The vehicle, whose level comes before its price.
    sprVehicle->picture = next->HangarShopItemSprite();
    if (level > ProfileInfo::Level()) return ShowLevel(next->Description(), level);
    const ProfileInfo::Price price = *next->DiscountedPrice(), has = ProfileInfo::Price::Silver(ProfileInfo::Silver());
    if (price.PlayerHasThisMoney()) vehicle = next->Id();
    sprVehicle->object.Active(vehicle == 0);
    Show(next->Description(), has.LocalizedValue() + " / " + price.LocalizedValue(),
         static_cast<float>(has.value) / static_cast<float>(std::max(price.value, 1)));
}

void NextGoal::ShowLevel(const std::string& name, int level) {
    const int experience = std::max(ProfileInfo::ExperienceForLevel(level), 1);
    Show(name, Localizer::GetText("lblInaccessible", {std::to_string(level)}),
         static_cast<float>(ProfileInfo::Experience()) / static_cast<float>(experience));
}

void NextGoal::Show(const std::string& name, const std::string& howFar, float share) {
    lblName->text = Localizer::GetText("lblNextGoal", {name});
    lblHowFar->text = howFar;
    bar->Percentage(std::clamp(share, 0.f, 1.f));
    btnGoThere->Active(vehicle != 0);
}

void NextGoal::GoThere() {
    GUIPager::SetActivePage(VehicleShop::PageName);
    if (VehicleShop::Instance) VehicleShop::Instance->SelectItem(vehicle);
}
