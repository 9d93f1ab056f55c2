/*
 * Turns a kit's id and JSON into an object of the matching type, and derives the names of its
 * template and page from the id. Factory::Get picks the type by product id; its Create tests that
 * the required keys are there before Make fills the shared fields, and then reads the rest. A null
 * result means an unknown id or a missing key.
 */
#include "game/link/catalogue/BankKits.h"

#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/VehicleInfo.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"

namespace BankKits {
namespace {
bool HasAll(const Json& kit, std::initializer_list<const char*> keys) {
    return std::all_of(keys.begin(), keys.end(), [&](const char* key) { return kit.contains(key); });
}

template <class Kit>
Shared<Kit> Make(const std::string& id, const JsonPrefs& prefs) {
    auto kit = Shared<Kit>::Make();
    kit->ID = id;
    prefs.Read("needToShow", kit->NeedToShow);
    prefs.Read("availableFrom", kit->AvailableFrom);
    prefs.Read("availableTo", kit->AvailableTo);
    return kit;
}
}

// Tests only that the keys exist, not what their values are.
bool NewbieKitData::Validate(const Json& kit) {
    return HasAll(kit, {"needToShow", "availableFrom", "availableTo"});
}

// For "bravik.gold_kit" the dot is at 6, so begin is 7; no second dot follows, and substr stops at
// the end with "gold_kit". Without a dot, npos + 1 wraps to 0 and the whole ID is used.
std::string NewbieKit::TemplateName() const {
    const size_t begin = ID.find('.') + 1;
    return ID.substr(begin, ID.find('.', begin) - begin);
}

std::string NewbieKit::TemplatePath() const {
    return Format("{0}/GuiPrefabs/Hangar/BankKits/{1}/bravik.{2}", GameData::CurInterface(), Type::Newbie, TemplateName());
}

std::string NewbieKit::Page() const {
    return TemplateName() + "_details";
}

Shared<NewbieKit> VIPKit::Create(const std::string& id, const Json& kit) {
    if (!Validate(kit)) return {};
    return Make<VIPKit>(id, JsonPrefs(kit));
}

Shared<NewbieKit> GoldKit::Create(const std::string& id, const Json& kit) {
    if (!Validate(kit) || !HasAll(kit, {"displayedAmount", "dailyReward", "duration"})) return {};
    const JsonPrefs prefs(kit);
    auto made = Make<GoldKit>(id, prefs);
    prefs.Read("displayedAmount", made->DisplayedAmount);
    prefs.Read("dailyReward", made->DailyReward);
    prefs.Read("duration", made->Duration);
    return made;
}

Shared<NewbieKit> VehicleKit::Create(const std::string& id, const Json& kit) {
    if (!Validate(kit) || !HasAll(kit, {"content"})) return {};
    const JsonPrefs prefs(kit);
    auto made = Make<VehicleKit>(id, prefs);
    for (auto& [name, value] : prefs.ValueObjectDict("content").items()) {
        BankKits::Content content;
        const auto itsId = FromJson<int>(value);
        // An entry whose value isn't an int or whose name isn't one of the enum's is left out, and
        // the kit is still made.
        if (itsId && HelpTools::TryParseToEnum(name, content, /*defaultValue=*/BankKits::Content::Vehicle)) made->Content[content] = *itsId;
    }
    return made;
}

Shared<VehicleInfo> VehicleKit::Vehicle() const {
    const auto id = Content.find(BankKits::Content::Vehicle);
    if (id == Content.end()) return {};
    return CollectionExtensions::GetValueOrDefault(GameData::vehicleInfos, id->second);
}

Shared<NewbieKit> Factory::Get(const std::string& id, const Json& kit) {
    if (id == VIPKit::PRODUCT_ID) return VIPKit::Create(id, kit);
    if (id == GoldKit::PRODUCT_ID) return GoldKit::Create(id, kit);
    if (id == VehicleKit::PRODUCT_ID) return VehicleKit::Create(id, kit);
    return {};
}
}
