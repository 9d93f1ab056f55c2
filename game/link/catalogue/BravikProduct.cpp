#include "game/link/catalogue/BravikProduct.h"

#include "engine/device/Log.h"
#include "game/link/requests/JsonPrefs.h"

namespace {
std::optional<Store> StoreOf(const std::string& market) {
    if (market == "google") return Store::GooglePlay;
    if (market == "appstore_mac") return Store::MacAppStore;
    if (market == "appstore") return Store::AppleAppStore;
    if (market == "winstore") return Store::WindowsStore;
    if (market == "amazon") return Store::AmazonApps;
    return {};
}
}

BravikProduct::BravikProduct(const JsonPrefs& prefs) {
    prefs.Read("id", ID);
    prefs.Read("idInt", IDInt);
    Type = FromString<ProductType>(prefs.ValueString("type")).value_or(ProductType::Silver);
    prefs.Read("title", Title);
    prefs.Read("spriteName", SpriteName);
    IAPProductType = FromString<BillingType>(prefs.ValueString("iapType")).value_or(BillingType::Consumable);
    prefs.Read("vipSeconds", VIPSeconds);
    Price = prefs.ValuePrice("price");
    BonusPrice = prefs.ValuePrice("bonusPrice");
    prefs.Read("showBonusPrice", ShowBonusPrice);
    prefs.Read("costForPlayer", CostForPlayer);
    prefs.Read("currency", Currency);
    prefs.Read("isActive", IsActive);
    prefs.Read("animated", Animated);
    prefs.Read("forCash", ForCash);

    for (const Json& one : prefs.ValueObjectList("aliases")) {
        const JsonPrefs entry(one);
        const auto store = StoreOf(entry.ValueString("market"));
        const std::string alias = entry.ValueString("alias");
        if (!store || alias.empty()) continue;
        if (!Aliases.emplace(*store, alias).second) Log::Error("Duplicate alias found: " + alias + " => " + ToString(*store));
    }
}
