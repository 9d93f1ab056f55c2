#pragma once
#include "servers/gameserver/requests/Request.h"

// RunRequests.cpp
Json StartRun(Request&, const Json& options);

// ProfileRequests.cpp
Json SaveProfile(Request&);
Json AcceptTerms(Request&);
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
std::optional<Question> AskAboutReceipt(const Form&, const Settings&);
Json CreditPurchase(Request&);
Json KitsForGame(const Request&);

// NetworkRequests.cpp
std::optional<Question> AskAboutLogin(const Form&, const Settings&);
int PlayerOfLogin(const Request&);  // to whom the request's confirmed login is linked; 0 for nobody
void LinkLogin(Request&);           // if it is confirmed and free
Json TakeSocialActivity(Request&);
Json GiveFuelForInvite(Request&);
std::optional<Question> RelayPicture(const Form&, const Settings&);
Json TellUpload(Request&);
Json KeepScreenshot(Request&);

// PromotionRequests.cpp
Json RewardVideo(Request&);
Json NoteCanceledVideo(Request&);
Json KeepConversion(Request&);
Json AnswerNotification(Request&);
Json ClickOffer(Request&);
Json InstallOffer(Request&);
Json RateGame(Request&);
Json DeclineRating(Request&);
Json TakeFeedback(Request&);
void WriteToSupport(Request&, const std::string& message, const std::string& email);
void AddPromotionsForGame(const Request&, Json& copy);

// BattleRequests.cpp
Json StartBattle(Request&);
Json TakeBattleEvents(Request&);
void SettleAbandonedBattles(Request&);

// SocialRequests.cpp
Json Accept(Request&);
Json TellTournament(Request&);
Json TellLeaderboards(Request&);
Json TellFriends(Request&);
Json TellPlayer(Request&);
Json TellChat(Request&);
Json TellClanChat(Request&);
