#include "game/services/promotions/GameOffer.h"

#include "game/link/requests/JsonPrefs.h"

Bravik::Offers::GameOffer Bravik::Offers::GameOffer::fromDictionary(const std::string& gameId, const Json& dict) {
    const JsonPrefs prefs(dict);
    GameOffer offer;
    offer.id = gameId;
    prefs.Read("enabled", offer.enabled);
    prefs.Read("displayName", offer.name);
    prefs.Read("bundleId", offer.bundleId);
    prefs.Read("url", offer.url);
    offer.award = ProfileInfo::Price::FromDictionary(prefs.ValueObjectDict("price"));  // the server calls the award a price
    return offer;
}
