#include "game/progress/rewards/Entity.h"

#include "engine/device/Log.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/Format.h"
#include "game/link/catalogue/DecalData.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/catalogue/PatternData.h"
#include "game/link/texts/ClockTexts.h"
#include "game/options/MiscToolsNumbers.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

using namespace CollectionExtensions;

Bravik::Entity::Entity(const Json& dict) {
    if (!Extract(dict, "type", type)) Log::Error("Entity parsing errors!!! type  = " + ::ToString(type));
    Extract(dict, "backColor", bgType, Optional);
    // Spare: the game server sends no "price", only "money".
    if (const Json* itsPrice = ExtractDictionary(dict, "price", Optional)) price = SimplePrice::FromDictionary(*itsPrice);

    switch (type) {
        case EntityTypes::money:
            if (const Json* money = ExtractDictionary(dict, "money")) price = SimplePrice::FromDictionary(*money);
            break;

        case EntityTypes::consumable:
            if (const Json* consumable = ExtractDictionary(dict, "consumable")) {
                Extract(*consumable, "id", id, Optional);
                const auto info = ConsumableInfo::GetInfo(id);
                // Super weapons are given for a number of hours, all other consumables in pieces.
                if (!info)
                    Log::Error("Reference for unknown consumable! id = " + std::to_string(id));
                else if (info->isSuperWeapon)
                    Extract(*consumable, "amount", lifeTime, Optional);
                else
                    Extract(*consumable, "amount", amount, Optional);
            }
            break;

        case EntityTypes::cam:
        case EntityTypes::decal:
            if (const Json* bodykit = ExtractDictionary(dict, type == EntityTypes::cam ? "camouflage" : "decal")) {
                Extract(*bodykit, "id", id, Optional);
                lifeTime = float(ExtractOrDefault<int>(*bodykit, "lifetime"));
            }
            break;

        case EntityTypes::vip:
        case EntityTypes::consumableKit:
            break;
    }
}

std::string Bravik::Entity::Text() const {
    switch (type) {
        case EntityTypes::cam:
        case EntityTypes::decal:
            return Clock::GetRentString(static_cast<long long>(lifeTime));
        case EntityTypes::consumable:
            if (const auto info = ConsumableInfo::GetInfo(id); info && info->isSuperWeapon)
                return Clock::GetRentString(std::llround(lifeTime * 3600));
            return MiscTools::GetCultureSpecificFormatOfNumber(amount);
        case EntityTypes::money:
            return Price().LocalizedValue();
        default:
            return {};
    }
}

std::string Bravik::Entity::NameAndText() const {
    const auto named = [&](auto& bodykits) { return bodykits.contains(id) ? bodykits.at(id)->Description() + "\n" + Text() : Text(); };
    if (type == EntityTypes::cam) return named(GameData::patternInfos);
    if (type == EntityTypes::decal) return named(GameData::decalInfos);
    return Text();
}

std::string Bravik::Entity::GetSprite(bool useConsumableSpriteWithFrame) const {
    switch (type) {
        case EntityTypes::cam:
        case EntityTypes::decal:
            return Format("{0:00}", id);
        case EntityTypes::consumable: {
            const auto info = ConsumableInfo::GetInfo(id);
            return info ? info->GetIcon(useConsumableSpriteWithFrame) : "";
        }
        case EntityTypes::money:
            return Price().GetBankSpriteByPriceRange();
        default:
            return {};
    }
}
