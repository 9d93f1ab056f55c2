#include "game/shop/lots/OfferCheck.h"

#include "engine/content/Assets.h"
#include "engine/content/ContentError.h"
#include "engine/device/Files.h"
#include "engine/sprites/SpriteCollection.h"
#include "game/battle/connection/MapId.h"
#include "game/foundation/options/Game.h"
#include "game/foundation/options/GameData.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/hangar/armory/VehicleInfo.h"
#include "game/link/texts/TextCheck.h"

namespace {
// An entry of a catalogue, and what is wrong with it.
struct Offer {
    const Json& entry;
    std::string name;  // "maps.json: scnb_mars"

    bool IsComingSoon() const { return entry.value("comingSoon", false); }  // it is only announced

    void NeedAsset(const std::string& asset, const std::string& type) const {
        if (!Assets::Has(asset, type)) DT::LogError("{0} has no {1}.{2}", name, asset, type);
    }
    void NeedSprite(const std::string& collection, const std::string& picture) const {
        if (!SpriteCollection::Load(collection)->Find(picture)) DT::LogError("{0} has no picture {1} in {2}", name, picture, collection);
    }
    void NeedText(const std::string& key) const {
        static const TextsByKey english = EnglishTexts();
        if (!english.contains(key)) DT::LogError("{0} has no text {1}", name, key);
    }
};

void CheckVehicle(const Offer& offer) {
    VehicleInfo vehicle;
    vehicle.id = offer.entry.at("id");
    vehicle.vehicleName = offer.entry.at("name");
    offer.NeedSprite("VehicleIcons", vehicle.HangarShopItemSprite());
    if (offer.IsComingSoon()) return;
    offer.NeedAsset(HelpTools::GameBundle("vehicleshangar") + ":" + vehicle.TemplateNameFor("hangar"), "template");
    offer.NeedAsset(HelpTools::GameBundle("vehicles") + ":" + vehicle.TemplateNameFor("battle"), "template");
    if (!GameData::IsGame(Game::Zentrik))  // no bot drives a car
        offer.NeedAsset(HelpTools::GameBundle("vehicles") + ":" + vehicle.TemplateNameFor("bot"), "template");
}

void CheckMap(const Offer& offer) {
    const std::string name = offer.entry.at("scene");
    const int id = offer.entry.at("id");
    if (ToString(static_cast<MapId>(id)) != name) DT::LogError("{0} isn't number {1} in MapId.h", offer.name, id);
    offer.NeedText(name);
    offer.NeedSprite("SplashScreens", "Map_Selection_" + name);
    if (offer.IsComingSoon() || name == ToString(MapId::random_map)) return;
    offer.NeedAsset(HelpTools::GameBundle(name) + ":" + name, "scene");
    if (GameData::IsGame(Game::Tanks) || GameData::IsGame(Game::Cars))  // what flies has a radar
        offer.NeedAsset(HelpTools::GameBundle("minimap") + ":minimap_" + name, "png");
}

void CheckConsumable(const Offer& offer) {
    offer.NeedSprite("Consumables", offer.entry.at("icon").get<std::string>() + GameData::CONSUMABLES_SPRITE_FRAMED_VERSION_SUFFIX);
}

void CheckCamouflage(const Offer& offer) {
    const int id = offer.entry.at("id");
    offer.NeedSprite("PatternIcons", Format("{0:D2}", id));
    offer.NeedText(Format("PatternName_{0}", id));
}

void CheckDecal(const Offer& offer) {
    const int id = offer.entry.at("id");
    offer.NeedSprite("DecalIcons", Format("{0:D2}", id));
    offer.NeedText(Format("DecalName_{0}", id));
}

// The list `name` of the file `name`.json.
void CheckList(const std::filesystem::path& catalogues, const std::string& name, void (*check)(const Offer&)) {
    const auto text = Files::Read(catalogues / (name + ".json"));
    if (!text) throw ContentError("There is no " + (catalogues / (name + ".json")).string());
    const Json list = Json::parse(*text, nullptr, true, true).at(name);
    for (const Json& entry : list) {
        const Offer offer{entry, Format("{0}.json: {1}", name, entry.value("scene", entry.value("name", entry.at("id").dump())))};
        if (entry.value("released", true) || offer.IsComingSoon()) check(offer);
    }
}
}

void CheckOffers(const std::filesystem::path& catalogues) {
    CheckList(catalogues, "vehicles", CheckVehicle);
    CheckList(catalogues, "maps", CheckMap);
    CheckList(catalogues, "consumables", CheckConsumable);
    CheckList(catalogues, "camouflages", CheckCamouflage);
    CheckList(catalogues, "decals", CheckDecal);
}
