#pragma once

#include <vector>

#include "game/shop/bank/BankOffer.h"
#include "game/shop/bank/VIPOffer.h"

// Which sales are running, and the largest discount of each.
namespace GameData {
inline long long offersEndTime = 0;  // when the special offers end, in Unix seconds
inline bool isBlackFriday = false;
inline std::vector<BankOffer> bankOffers;
inline std::vector<VIPOffer> vipOffers;
inline int newbieKitsAfterBattleShowingRate = 0;  // visits to the hangar until the bank opens by itself again, at the kits

bool IsSaleGoing();  // any of them

// Items that the player owns don't count.
bool IsVehicleSaleGoing();
bool IsPatternSaleGoing();
bool IsDecalSaleGoing();
bool IsConsumableKitsSaleGoing();
int MaxVehicleDiscount();  // percent; 0 without a sale
int MaxPatternDiscount();
int MaxDecalDiscount();
int MaxConsumableKitsDiscount();

// Whether the game server listed such offers at the start. SpecialOffer::SpecialOfferIsActive says whether they still run.
bool IsSilverSaleGoing();
bool IsGoldSaleGoing();
bool IsCurrencySaleGoing();
bool IsVipSaleGoing();

void ReadSales(const JsonPrefs& options);
}
