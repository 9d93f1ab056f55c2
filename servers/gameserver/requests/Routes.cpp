#include <algorithm>

#include "servers/gameserver/requests/Handlers.h"
#include "servers/gameserver/requests/Request.h"

constexpr bool once = true, anyTime = false;

// These keys, and all those that a reward can change.
static ProfileKeys RewardAnd(ProfileKeys keys) {
    keys.insert(keys.end(), {"Gold", "Silver", "Tanks", "Consumables", "VipExpiration"});
    return keys;
}

// Path, handler, the profile's keys that it changes, `once` if a repeated request mustn't count again, and what another host is asked
// first. Orders from the store, a battle's start and its events don't need `once`, because their handlers know what has been counted. A
// save names no keys, because what it changes comes from the game.
static const Route routes[] = {
    // The profile
    {"/player/save", SaveProfile, {}, anyTime, AskAboutLogin},
    {"/player/eula/accept", AcceptTerms, {"EULA"}},
    {"/player/log", LogMessage},
    {"/player/changeNickName", ChangeNickname, {"Gold", "Silver", "NickName", "NickEntered"}, once},
    {"/player/rejectNickName", RejectNickname, {"NickRejected"}},
    {"/player/registration/register", RegisterAccount, {"Email"}},
    {"/player/login", LogIn},

    // The shops
    {"/shop/buyTank", BuyVehicle, {"Gold", "Silver", "Tanks", "CurrentTank", "DoubleExpTanks", "Kits"}, once},
    {"/shop/installTank", InstallVehicle, {"CurrentTank"}},
    {"/shop/buyModule", BuyModule, {"Silver", "Tanks"}, once},
    {"/shop/deliverModule", DeliverModule, {"Gold", "Tanks"}, once},
    {"/shop/buyCamouflage", BuyCamouflage, {"Gold", "Silver", "Tanks"}, once},
    {"/shop/installCamouflage", InstallCamouflage, {"Tanks"}},
    {"/shop/buyDecal", BuyDecal, {"Gold", "Silver", "Tanks"}, once},
    {"/shop/installDecal", InstallDecal, {"Tanks"}},
    {"/shop/buyConsumable", BuyConsumable, {"Gold", "Silver", "Consumables"}, once},
    {"/shop/buyKit", BuyKit, RewardAnd({}), once},
    {"/shop/buyFullFuel", BuyFullFuel, {"Gold", "Fuel", "MaxFuel", "LastVisit"}, once},
    {"/shop/creditPurchase", CreditPurchase,
     RewardAnd({"CurrentTank", "DoubleExpTanks", "Kits", "GoldKitAwardIsObtained", "GoldKitAwardVal", "IsGoldDiscountLimitReached",
                "IsSilverDiscountLimitReached", "IsVipDiscountLimitReached"}),
     anyTime, AskAboutReceipt},

    // Battles. Fuel grows with the time since LastVisit, so the two change together
    {"/battle/start", StartBattle, {"Fuel", "MaxFuel", "LastVisit"}},
    {"/battle/events", TakeBattleEvents},

    // Social networks
    {"/player/socialActivity", TakeSocialActivity, {"Gold", "Silver"}, once},
    {"/shop/fuelForInvite", GiveFuelForInvite, {"Fuel", "MaxFuel", "LastVisit", "IsFuelForInviteAvailable"}, once},
    {"/upload/vk/wall", TellUpload, {}, anyTime, RelayPicture},
    {"/upload/ok/wall", TellUpload, {}, anyTime, RelayPicture},
    {"/upload/screenshot", KeepScreenshot},

    // Promotions
    {"/ads/watching/finished", RewardVideo, {"Gold", "Silver", "Experience", "Tanks", "Ads"}, once},
    {"/ads/watching/canceled", NoteCanceledVideo},
    {"/appsflyer/conversion", KeepConversion},
    {"/player/notification/callback", AnswerNotification, RewardAnd({}), once},
    {"/bravik/offers/click/", ClickOffer, {"BravikOffers"}},
    {"/bravik/offers/install/", InstallOffer, {"Gold", "Silver", "BravikOffers"}, once},
    {"/player/rateGame", RateGame, {"Gold", "Silver", "IsGameRated", "RatedForBonus"}, once},
    {"/player/rateGameCancel", DeclineRating, {"IsGameRated", "RatedForBonus"}},
    {"/player/feedback", TakeFeedback, {}, once},

    // Rewards
    {"/player/getDailyBattleBonus", GiveDailyBonus, RewardAnd({"DailyBattleBonus", "NextDayServerTime", "DaysInARow"}), once},
    {"/player/getLevelUpAward", GiveLevelAward, {"Gold", "Silver", "Fuel", "MaxFuel", "LastVisit", "LastLevelUpAward"}, once},
    {"/player/getNewbieGoldKitReward", GiveKitGold, {"Gold", "GoldKitAwardIsObtained"}, once},
    {"/gamble/wheel/roll", TurnWheel, {"WheelOfFortune"}, once},
    {"/gamble/wheel/reward", GiveWheelPrize, RewardAnd({"WheelOfFortune"}), once},

    // Boards and friends
    {"/tournament/info", TellTournament},
    {"/statistics/setScore", TellLeaderboards},
    {"/statistics/friends", TellFriends},
    {"/player/addFriend", AddFriend},
    {"/player/removeFriend", RemoveFriend},
    {"/player/info", TellPlayer},

    // Clans; players found and manage them on the server's web pages
    {"/player/addClanRequest", AskToJoinClan},
    {"/player/approveClanRequest", ApproveApplicant, {}, once},
    {"/player/rejectClanRequest", RejectApplicant},

    // The chat
    {"/chat/getMessages", TellChat},
    {"/chat/setMessage", WriteInChat, {}, once},
    {"/chat/getClanMessages", TellClanChat},
    {"/chat/setClanMessage", WriteInClanChat, {}, once},
    {"/player/chatBan", BanFromChat},
    {"/player/chatComplaint", Complain},
    {"/chat/blacklist/add", AddToBlacklist},
};

const Route* FindRoute(std::string_view path) {
    std::string_view folder = path.substr(0, path.rfind('/') + 1);  // such as "/bravik/offers/click/", if the path ends in an offer's id
    auto found = std::ranges::find_if(routes, [&](const Route& route) { return route.path == path || route.path == folder; });
    return found == std::end(routes) ? nullptr : found;
}
