#include "game/shop/bank/PriceLocalizationAgent.h"

#include "engine/base/Utf8.h"
#include "engine/device/Log.h"
#include "engine/sprites/FontData.h"
#include "game/foundation/tools/DecimalExtensions.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/catalogue/GameDataCatalogues.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/services/store/IAPManager.h"

static std::string CataloguePrice(const std::string& productId) {
    const auto found = GameData::productCatalog.find(productId);
    if (found == GameData::productCatalog.end() || found->second->CostForPlayer <= 0) return "";
    return DecimalExtensions::FormatCurrency(found->second->CostForPlayer, found->second->Currency);
}

std::string PriceLocalizationAgent::GetLocalizedString(const std::string& productId) {
    const Billing::Product* sold = IAPManager::IsInitialized() ? IAPManager::StoreController()->FindProduct(productId) : nullptr;
    if (!sold || sold->localizedPriceString.empty()) return CataloguePrice(productId);

    // If the font lacks the currency sign, the currency's letter code replaces it. Builds for Xiaomi's store (a flag beside the edition)
    // always use the code. A price of 0 or 0.01 means that the store supplied only a text and no number.
    if (IsAllCharsInFont(sold->localizedPriceString) && !GameData::IsGame(Game::XiaomiBuild)) return sold->localizedPriceString;
    if (sold->localizedPrice == 0 || sold->localizedPrice == 0.01) return sold->localizedPriceString;
    return sold->isoCurrencyCode + " " + (GameData::instance ? GameData::instance->cultureInfo : Culture()).Number(sold->localizedPrice, 2);
}

bool PriceLocalizationAgent::IsAllCharsInFont(const std::string& text) {
    const auto font = Localizer::CurrentFontData();
    if (!font) return true;
    for (std::string_view rest = text; !rest.empty();) {
        const char32_t character = TakeCharacter(rest);
        if (!font->Has(character)) return false;
    }
    return true;
}
