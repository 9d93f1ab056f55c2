#include "servers/gameserver/catalogue/Promotions.h"

#include <algorithm>

static void ReadAds(const Section& ads, Promotions& promotions, Json& options) {
    promotions.videoNetwork = ads.OneOf("network", {adNetworks[0]});
    promotions.videosADay = ads.Int("videosADay", 0, 1000);
    promotions.videoDeliverySeconds = ads.Int("deliverySeconds", 0, 1000000);
    promotions.adFreeDays = ads.Int("freeDaysAfterPurchase", 0, 1000);
    for (auto* network : adNetworks) {
        Json& sent = options["AdsServices"][network] = {{"freeAdsDays", promotions.adFreeDays}};
        for (auto* place : adPlaces)
            sent[place] = ads.Flag(place, false) && promotions.videoNetwork == network;  // only the chosen network shows any
    }
    ads.NothingElse();

    // The game has no wall of offers, but expects its keys.
    options["AdsServices"]["TapJoy"]["show"] = false;
    options["TapjoySettings"] = {{"androidSdkKey", ""}, {"androidGcmSenderId", ""}, {"iosSdkKey", ""}};
}

static void ReadAwards(const Section& awards, Promotions& promotions, Json& game) {
    promotions.forLinking = awards.PriceOf("linking");
    promotions.forJoining = awards.PriceOf("joining");
    promotions.forRating = awards.PriceOf("rating");
    awards.NothingElse();
    auto switched = [](const Price& award) { return Json{{"enabled", award.amount > 0}, {"price", PriceForGame(award)}}; };
    game["socialActivationReward"] = PriceForGame(promotions.forLinking);
    game["bonusForSocialActivity"] = switched(promotions.forJoining);
    game["rateGame"] = switched(promotions.forRating);
}

static OfferEntry ReadOffer(const Section& section, Json& games, std::vector<std::string>& doubts) {
    OfferEntry offer{section.Text("id"), section.Flag("enabled", true), section.PriceOf("reward")};
    // A click on an offer is reported by a path that ends in its id.
    if (games.contains(offer.id) || offer.id.find('/') != std::string::npos) section.Fail("id", "stands twice, or has a slash");
    games[offer.id] = {{"enabled", offer.enabled},
                       {"displayName", section.Text("name")},
                       {"bundleId", section.Text("package")},
                       {"url", section.Text("url")},
                       {"price", PriceForGame(offer.reward)}};
    section.NothingElse();
    // OFFER_ICONS holds the names of the icons' files. CMakeLists.txt defines it.
    if (offer.enabled && std::string_view(" " OFFER_ICONS).find(" " + offer.id + ".svg") == std::string::npos)
        doubts.push_back(section.Tell("id", "has no icon in content/sprites/OfferIcons, and is shown to nobody"));
    return offer;
}

static Wording ReadWording(const Section& section) {
    const std::string english = section.Text("en");
    Wording wording;
    for (const Language& language : languages) wording.byLanguage[language.index] = section.Text(language.code, english.c_str());
    section.NothingElse();
    return wording;
}

static Json ReadButton(const Section& section) {
    Json button = {{"button", section.OneOf("button", {"OK", "Close", "Acquire", "Action"})}};
    if (section.Has("url")) button["action"] = {{"type", "URL"}, {"value", section.Text("url")}};
    if (section.Has("shop"))
        button["action"] = {{"type", "Page"}, {"location", "Shop"}, {"tab", section.OneOf("shop", {"Tank", "Camouflage", "Decal"})}};
    if (section.Has("bank"))
        button["action"] = {{"type", "Page"}, {"location", "Bank"}, {"tab", section.OneOf("bank", {"Gold", "Silver", "Vip", "Kits"})}};
    if (section.Has("item")) button["action"]["value"] = section.Text("item");
    if (button.contains("action") != (button["button"] == "Action"))
        section.Fail("button", "must be Action with a url, shop or bank, and only then");
    section.NothingElse();
    return button;
}

static NotificationEntry ReadNotification(const Section& section) {
    NotificationEntry notification;
    notification.id = section.Int("id", 1, 1000000);
    notification.level = section.Int("level", 1, 50, 1);
    notification.from = section.Number("from", 0, 1e11, 0);
    notification.until = section.Number("until", 0, 1e11, 1e11);
    notification.header = ReadWording(section.Part("header"));
    notification.text = ReadWording(section.Part("text"));
    notification.picture = section.Text("picture", "");
    for (auto& button : section.List("buttons")) notification.buttons.push_back(ReadButton(button));
    if (notification.buttons.empty()) section.Fail("buttons", "must have at least one");
    if (section.Has("rewards"))
        for (auto& reward : section.List("rewards")) notification.rewards.push_back(Reward::Read(reward));
    section.NothingElse();
    return notification;
}

Promotions Promotions::Read(const Section& file, Json& options, std::vector<std::string>& doubts) {
    Promotions promotions;
    ReadAds(file.Part("ads"), promotions, options);
    ReadAwards(file.Part("awards"), promotions, options["GameData"]);
    options["Kits"]["kitsAfterBattleShowingRate"] = file.Int("kitsAfterBattleShowingRate", 0, 1000, 0);

    Json& games = options["BravikOffer"]["games"] = Json::object();
    for (auto& section : file.List("offers")) promotions.offers.push_back(ReadOffer(section, games, doubts));
    for (auto& section : file.List("notifications")) {
        NotificationEntry notification = ReadNotification(section);
        if (!promotions.notifications.emplace(notification.id, notification).second) section.Fail("id", "stands twice in this list");
    }
    file.NothingElse();
    return promotions;
}
