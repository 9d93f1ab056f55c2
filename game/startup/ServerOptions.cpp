#include "engine/device/Log.h"
#include "game/battle/bonuses/BonusAmounts.h"
#include "game/battle/connection/GameDataBots.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/tools/Format.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"
#include "game/progress/rewards/GameDataRewards.h"
#include "game/services/GameDataServices.h"
#include "game/shop/consumables/ConsumableKitInfo.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/social/networks/GameDataSocial.h"
#include "game/vehicles/consumables/ConsumableInfo.h"
#include "game/vehicles/looks/SpecialObject.h"

// Each subject reads what is its own. An option that is missing keeps its value, unless the subject says otherwise.
bool GameData::LoadServerOptions(const JsonPrefs& options) {
    constexpr const char *noKey = "ProfileInfo.LoadServerOptions: '{0}' key not found",
                         *noSection = "There is no '{0}' section in options from server";
    for (const auto& [section, message] : std::initializer_list<std::pair<const char*, const char*>>{
             {"GameData", noKey},
             {"SocialSettings", noSection},
             {"BotSettings", noSection},
             {"TanksData", noSection},
             {"MatchmakerSettings", noSection},
             {"MatchmakerSettings/rules", "There is no rules section in matchmaker settings"},
             {"TournamentAwards", noSection},
             {"Chat", noSection},
             {"ProfileInfo", noSection},  // it must be there, though nothing is read from it
             {"Maps", noSection},
             {"ClanSettings", noSection},
             {"DonateCatalog", noKey}}) {
        if (options.Contains(section)) continue;
        Log::Error(Format(message, section));
        return false;
    }

    // The order matters: rewards look up consumables, and offers look up products.
    options.Read("DiscountOfferItems/isNewYear", isNewYear);
    ReadProfileOptions(options);
    ReadModes(options);
    ReadBattleOptions(options);
    ReadBonuses(options);
    ReadBots(options);
    LoadCatalogues(options);
    ReadConsumables(options);
    ReadConsumableKits(options);
    ReadOfferCheckboxes(options);
    ReadMaps(options);
    ReadRewards(options);
    ReadSocialOptions(options);
    ReadServices(options);
    ReadProducts(options);
    ReadSales(options);
    if (options.Contains("ClientLocalization")) {
        localizationStamp = options.ValueString("ClientLocalization/current");
        Log::Info("Localization stamp " + localizationStamp);
    }
    return true;
}
