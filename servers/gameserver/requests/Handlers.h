#pragma once
#include "servers/gameserver/requests/Request.h"

// ProfileRequests.cpp
Json SaveProfile(Request&);
Json LogMessage(Request&);
Json ChangeNickname(Request&);
Json RejectNickname(Request&);

// AccountRequests.cpp
Json RegisterAccount(Request&);
Json LogIn(Request&);

// VehicleRequests.cpp
Json BuyVehicle(Request&);
Json InstallVehicle(Request&);
Json BuyModule(Request&);
Json DeliverModule(Request&);
Json BuyCamouflage(Request&);
Json InstallCamouflage(Request&);
Json BuyDecal(Request&);
Json InstallDecal(Request&);

// SupplyRequests.cpp
Json BuyConsumable(Request&);
Json BuyKit(Request&);
Json BuyFullFuel(Request&);

// StoreRequests.cpp
Json PayInTestStore(Request&);
Json CreditPurchase(Request&);

// BattleRequests.cpp
Json StartBattle(Request&);
Json TakeBattleEvents(Request&);

// SocialRequests.cpp
Json Accept(Request&);
Json TellTournament(Request&);
Json TellLeaderboards(Request&);
Json TellFriends(Request&);
Json TellPlayer(Request&);
Json TellChat(Request&);
Json TellClanChat(Request&);
