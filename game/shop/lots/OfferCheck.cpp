/*
 * Goes through the catalogues of vehicles, maps, consumables, camouflages and decals and logs what
 * their entries lack. CheckOffers hands each list to CheckList, which wraps an entry in an Offer
 * and passes it to the check for its kind. The checks use the Need functions, which log a gap and
 * return, so one run reports many gaps. A catalogue file that is missing ends the run with a
 * ContentError instead. Vehicles get a second pass in the other direction, for files whose vehicle
 * is gone.
 */
#include "game/shop/lots/OfferCheck.h"

#include <algorithm>
#include <cstdlib>
#include <set>

#include "engine/content/Assets.h"
#include "engine/content/ContentError.h"
#include "engine/data/Templates.h"
#include "engine/device/Files.h"
#include "engine/sprites/SpriteCollection.h"
#include "game/foundation/tools/DT.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/catalogue/MapId.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/texts/TextCheck.h"
#include "game/options/Edition.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/sound/MusicBox.h"
#include "game/vehicles/consumables/ItemKinds.h"
#include "game/vehicles/looks/Sticker.h"
#include "rules/Catalogues.h"

namespace {
// An entry of a catalogue. Its functions log what it lacks.
struct Offer {
    // A reference into the list that CheckList is walking, so an Offer must not outlive its turn
    // of the loop.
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
        // Built at the first check and kept for all later ones.
        static const TextsByKey english = EnglishTexts();
        if (!english.contains(key)) DT::LogError("{0} has no text {1}", name, key);
    }
};

// The objects of a vehicle's model that carry its decals: the two named here, and the parents of decals that the model already contains.
std::vector<Ref<SceneObject>> PlacesOfDecals(const Ref<SceneObject>& model) {
    std::vector<Ref<SceneObject>> places;
    for (const char* path : {"Body/Stickers_Body", "Body/Turret/Stickers_Turret"})
        if (const auto place = model->Child(path)) places.push_back(place);
    // Hidden stickers count too. Several stickers can share a parent, and a parent may be one of
    // the two named objects, so each place is added only once.
    for (const auto& sticker : model->GetBelow<Sticker>(HiddenToo))
        if (const auto place = sticker->object.Parent(); std::ranges::find(places, place) == places.end()) places.push_back(place);
    return places;
}

void CheckDecals(const Offer& offer, const std::string& hangarModel) {
    // CheckVehicle has already logged a missing template, and there is no model to look at without
    // it.
    if (!Assets::Has(hangarModel, "template")) return;
    const auto places = PlacesOfDecals(Templates::Load(hangarModel));
    if (places.empty()) DT::LogError("{0} has no place for a decal", offer.name);
    for (const auto& place : places)
        if (!Sticker::PaintsBothFlanksFrom(*place))
            DT::LogError("{0} doesn't show its decal on both sides of {1}", offer.name, place->Path());
}

void CheckVehicle(const Offer& offer) {
    VehicleInfo vehicle;
    vehicle.id = offer.entry.at("id");
    vehicle.vehicleName = offer.entry.at("name");
    offer.NeedSprite("VehicleIcons", vehicle.HangarShopItemSprite());
    // An announced vehicle is shown with its icon but can't be driven yet, so it needs no models.
    if (offer.IsComingSoon()) return;
    const std::string hangarModel = HelpTools::GameBundle("vehicleshangar") + ":" + vehicle.TemplateNameFor("hangar");
    offer.NeedAsset(hangarModel, "template");
    CheckDecals(offer, hangarModel);
    offer.NeedAsset(HelpTools::GameBundle("vehicles") + ":" + vehicle.TemplateNameFor("battle"), "template");
    // Editions that never have bots need no bot template.
    if (Edition::Current().battle.bots != HasBots::Never)
        offer.NeedAsset(HelpTools::GameBundle("vehicles") + ":" + vehicle.TemplateNameFor("bot"), "template");
}

bool HasMusic(int map) {
    const auto box = Templates::Load("Common/MusicBox");
    // Without exceptions, broken JSON gives a discarded value. It contains nothing, so the map is
    // then reported as having no music.
    const Json tracks = Json::parse(box->Get<MusicBox>()->allTracksJson, nullptr, false);
    // The tracks are grouped by interface, then by map: interface 2 and map 5 give "/2/5". An
    // empty entry there counts as no music.
    const Json::json_pointer here("/" + std::to_string(int(GameData::CurInterface())) + "/" + std::to_string(map));
    return tracks.contains(here) && !tracks.at(here).empty();
}

void CheckMap(const Offer& offer) {
    const std::string name = offer.entry.at("scene");
    const int id = offer.entry.at("id");
    // The id and the scene name must belong to the same MapId, because the game turns one into the
    // other.
    if (ToString(static_cast<MapId>(id)) != name) DT::LogError("{0} isn't number {1} in MapId.h", offer.name, id);
    offer.NeedText(name);
    offer.NeedSprite("SplashScreens", "Map_Selection_" + name);
    // The name and the selection picture are needed even for these. An announced map has no scene
    // to load yet, and the random map stands for other maps.
    if (offer.IsComingSoon() || name == ToString(MapId::random_map)) return;
    offer.NeedAsset(HelpTools::GameBundle(name) + ":" + name, "scene");
    if (!GameData::IsGame(flying))  // whatever flies has a radar instead
        offer.NeedAsset(HelpTools::GameBundle("minimap") + ":minimap_" + name, "png");
    if (!HasMusic(id)) DT::LogError("{0} has no music in Common/MusicBox.template under {1}", offer.name, id);
}

void CheckConsumable(const Offer& offer) {
    offer.NeedSprite("Consumables", offer.entry.at("icon").get<std::string>() + GameData::CONSUMABLES_SPRITE_FRAMED_VERSION_SUFFIX);
    offer.NeedText("ConsumableName_" + std::to_string(offer.entry.at("id").get<int>()));
    for (const Json& effect : offer.entry.value("effects", Json::array()))
        if (const std::string parameter = effect.at("parameter"); parameter == "RocketAttack" || parameter == "Shield")
            DT::LogError("{0} has an effect on {1}, which does nothing", offer.name, parameter);
    // The checks below concern consumables that put an object into the battle. The others are done
    // here.
    if (!offer.entry.contains("item")) return;
    const Json& item = offer.entry.at("item");
    const std::string templateName = item.at("template");
    offer.NeedAsset(HelpTools::GameBundle("vehicles") + ":" + templateName, "template");
    // An item with a value is meant to do harm, which needs a kind of hit in ItemKinds.h.
    if (item.contains("value") && !ItemKindOf(templateName).hitsAs)
        DT::LogError("{0} hurts nobody: ItemKinds.h doesn't say what hits of {1} count as", offer.name, templateName);
}

void CheckCamouflage(const Offer& offer) {
    const int id = offer.entry.at("id");
    // The picture's number has at least two digits, the text's has no padding: id 7 needs picture
    // "07" and text "PatternName_7". Decals follow the same pattern.
    offer.NeedSprite("PatternIcons", Format("{0:D2}", id));
    offer.NeedText(Format("PatternName_{0}", id));
}

void CheckDecal(const Offer& offer) {
    const int id = offer.entry.at("id");
    offer.NeedSprite("DecalIcons", Format("{0:D2}", id));
    offer.NeedText(Format("DecalName_{0}", id));
}

// The list `name` of the file `name`.json.
Json ReadList(const std::filesystem::path& catalogues, const std::string& name) {
    const auto text = Files::Read(catalogues / (name + ".json"));
    if (!text) throw ContentError("There is no " + (catalogues / (name + ".json")).string());
    // The file's top level must have a member with the file's own name; at() throws without it.
    return ReadCatalogue(*text).at(name);
}

// Files with a number in their name belong to the vehicle with that id. Logs those whose vehicle is no longer in the catalogue.
void CheckLeftovers(const Json& vehicles) {
    std::set<int> ids;
    for (const Json& vehicle : vehicles) ids.insert(vehicle.at("id").get<int>());
    const auto check = [&](const std::string& place, const std::string& name) {
        // Only the first run of digits counts: "Vehicle12_hangar3" belongs to vehicle 12. Names
        // without digits give 0 and are skipped, as is the number 0 itself.
        const size_t number = name.find_first_of("0123456789");
        const int id = number == std::string::npos ? 0 : std::atoi(name.c_str() + number);
        if (id && !ids.contains(id)) DT::LogError("vehicles.json has no vehicle {0}, but {1} still has {2}", id, place, name);
    };
    for (const auto& bundle : {HelpTools::GameBundle("vehicles"), HelpTools::GameBundle("vehicleshangar")})
        for (const auto& name : Assets::Names(bundle, "template")) check(bundle, name);
    for (const auto& picture : SpriteCollection::Load("VehicleIcons")->Pictures()) check("VehicleIcons", picture.name);
}

void CheckList(const std::filesystem::path& catalogues, const std::string& name, void (*check)(const Offer&)) {
    for (const Json& entry : ReadList(catalogues, name)) {
        // The log name is the scene, else the name, else the id. The id is read in any case, so an
        // entry without one throws even if it has a name.
        const Offer offer{entry, Format("{0}.json: {1}", name, entry.value("scene", entry.value("name", entry.at("id").dump())))};
        // Entries count as released unless they say otherwise. An unreleased one is still checked
        // if it is announced, since players see it.
        if (entry.value("released", true) || offer.IsComingSoon()) check(offer);
    }
}
}

void CheckOffers(const std::filesystem::path& catalogues) {
    CheckList(catalogues, "vehicles", CheckVehicle);
    // Takes the whole list, with unreleased vehicles, so that files prepared for them aren't
    // reported as leftovers.
    CheckLeftovers(ReadList(catalogues, "vehicles"));
    CheckList(catalogues, "maps", CheckMap);
    CheckList(catalogues, "consumables", CheckConsumable);
    CheckList(catalogues, "camouflages", CheckCamouflage);
    CheckList(catalogues, "decals", CheckDecal);
}
