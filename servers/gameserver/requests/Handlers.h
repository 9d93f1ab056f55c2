#pragma once
#include "servers/gameserver/requests/Request.h"

// The functions that the routes call, and those that these files share. A `copy` is the profile in the form that the game gets. A Question
// has to be answered by another host before the request is carried out.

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
// A guest has just logged in to the account of the request's player. What the guest has paid for goes along, unless somebody can still play
// as that guest.
void TakePurchasesAlong(Request&, int guest);
Json KitsForGame(const Request&);
void AddDiscountLimitsForGame(const Request&, Json& copy);

// NetworkRequests.cpp
std::optional<Question> AskAboutLogin(const Form&, const Settings&);
int PlayerOfLogin(const Request&);  // the player to whom the request's confirmed login is linked; 0 for nobody
void LinkLogin(Request&);           // if it is confirmed, and linked to nobody yet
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
void WriteToSupport(Request&, std::string message, const std::string& email);
void AddPromotionsForGame(const Request&, Json& copy);

// BattleRequests.cpp
Json StartBattle(Request&);
Json TakeBattleEvents(Request&);
void SettleAbandonedBattles(Request&);

// RewardRequests.cpp
Json GiveDailyBonus(Request&);
Json GiveLevelAward(Request&);
Json GiveKitGold(Request&);
Json TurnWheel(Request&);
Json GiveWheelPrize(Request&);
void AddRewardsForGame(const Request&, Json& copy);

// BoardRequests.cpp
Json TellTournament(Request&);
Json TellLeaderboards(Request&);
void SettleWeek(Request&);  // pays the awards of the last week in which the player scored, if it is over
Json WonAwardsForGame(const Profile&);
void ForgetSeenAwards(Profile&, const Json& ids);
Json ClanForGame(const Request&);

// FriendRequests.cpp
int OtherPlayer(const Request&);  // named by the field "playerId"; throws a Refusal if there is none
Json TellFriends(Request&);
Json AddFriend(Request&);
Json RemoveFriend(Request&);
Json TellPlayer(Request&);

// ClanRequests.cpp
Json AskToJoinClan(Request&);
Json ApproveApplicant(Request&);
Json RejectApplicant(Request&);

// ChatRequests.cpp
Json TellChat(Request&);
Json WriteInChat(Request&);
Json TellClanChat(Request&);
Json WriteInClanChat(Request&);
Json BanFromChat(Request&);
Json Complain(Request&);
Json AddToBlacklist(Request&);
