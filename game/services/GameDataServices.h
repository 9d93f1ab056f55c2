#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/services/promotions/GameOffer.h"

class JsonPrefs;

// What the game server configures about ads, messages and other games.
namespace GameData {
inline bool isAwardForRateGameEnabled = false;
inline std::optional<ProfileInfo::Price> awardForRateGame = ProfileInfo::Price::Silver(5000);  // none if the server names none
inline std::vector<Bravik::Offers::GameOffer> gamesOffers;
inline bool adsFree = false;         // no interstitials in this run: the player has just bought something, or the server lists no network
inline int adsFreeDaysQuantity = 0;  // days without ads that each purchase brings
// Spare: nothing reads these four, because the offer wall is switched off (TapjoyHangar).
inline bool isTapJoyEnabled = false;
inline std::string tapJoyAndroidSdkKey, tapJoyAndroidGcmSenderId, tapJoyIosSdkKey;

inline std::string pushwooshAppCode, pushwooshFCMSenderId, pushwooshApiToken;

void ReadServices(const JsonPrefs& options);
}
