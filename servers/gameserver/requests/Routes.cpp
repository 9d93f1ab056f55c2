#include <algorithm>
#include <charconv>
#include <cmath>

#include "servers/gameserver/requests/Handlers.h"
#include "servers/gameserver/requests/Request.h"

constexpr bool once = true;

static const Route routes[] = {
    // The profile
    {"/player/save", SaveProfile},
    {"/player/log", LogMessage},
    {"/player/changeNickName", ChangeNickname, {"Gold", "Silver", "NickName", "NickEntered"}, once},
    {"/player/rejectNickName", RejectNickname, {"NickRejected"}},
    {"/player/registration/register", RegisterAccount, {"Email"}},
    {"/player/login", LogIn},

    // The shops
    {"/shop/buyTank", BuyVehicle, {"Gold", "Silver", "Tanks"}, once},
    {"/shop/installTank", InstallVehicle, {"CurrentTank"}},
    {"/shop/buyModule", BuyModule, {"Silver", "Tanks"}, once},
    {"/shop/deliverModule", DeliverModule, {"Gold", "Tanks"}, once},
    {"/shop/buyCamouflage", BuyCamouflage, {"Gold", "Silver", "Tanks"}, once},
    {"/shop/installCamouflage", InstallCamouflage, {"Tanks"}},
    {"/shop/buyDecal", BuyDecal, {"Gold", "Silver", "Tanks"}, once},
    {"/shop/installDecal", InstallDecal, {"Tanks"}},
    {"/shop/buyConsumable", BuyConsumable, {"Gold", "Silver", "Consumables"}, once},
    {"/shop/buyKit", BuyKit, {"Gold", "Silver", "Tanks", "Consumables", "VipExpiration"}, once},
    {"/shop/buyFullFuel", BuyFullFuel, {"Gold", "Fuel", "MaxFuel", "LastVisit"}, once},
    {"/shop/payInTestStore", PayInTestStore},
    {"/shop/creditPurchase", CreditPurchase, {"Gold", "Silver", "Tanks", "VipExpiration"}},

    // Battles
    {"/battle/start", StartBattle, {"Fuel", "MaxFuel", "LastVisit"}},
    {"/battle/events", TakeBattleEvents},

    // Requests whose pages the game doesn't have yet. Each gets the least that lets the game go on.
    {"/player/rateGame", Accept},
    {"/player/rateGameCancel", Accept},
    {"/player/socialActivity", Accept},
    {"/player/addClanRequest", Accept},
    {"/player/approveClanRequest", Accept},
    {"/player/rejectClanRequest", Accept},
    {"/player/chatBan", Accept},
    {"/player/chatComplaint", Accept},
    {"/player/notification/callback", Accept},
    {"/chat/blacklist/add", Accept},
    {"/ads/watching/canceled", Accept},
    {"/appsflyer/conversion", Accept},
    {"/shop/fuelForInvite", Accept, {"Fuel", "LastVisit", "IsFuelForInviteAvailable"}},
    {"/player/getDailyBattleBonus", Accept, {"DailyBattleBonus", "NextDayServerTime"}},
    {"/player/getLevelUpAward", Accept, {"LastLevelUpAward"}},
    {"/player/getNewbieGoldKitReward", Accept, {"GoldKitAwardIsObtained"}},
    {"/gamble/wheel/roll", Accept, {"WheelOfFortune"}},
    {"/gamble/wheel/reward", Accept, {"WheelOfFortune"}},
    {"/tournament/info", TellTournament},
    {"/statistics/setScore", TellLeaderboards},
    {"/statistics/friends", TellFriends},
    {"/player/addFriend", TellFriends},
    {"/player/removeFriend", TellFriends},
    {"/player/info", TellPlayer},
    {"/chat/getMessages", TellChat},
    {"/chat/setMessage", TellChat},
    {"/chat/getClanMessages", TellClanChat},
    {"/chat/setClanMessage", TellClanChat},
};

const Route* FindRoute(std::string_view path) {
    auto found = std::ranges::find(routes, path, &Route::path);
    return found == std::end(routes) ? nullptr : found;
}

void Pay(Profile& profile, const Price& price) {
    int& money = price.gold ? profile.gold : profile.silver;
    if (money < price.amount) throw Refusal(ErrorCode::NotEnoughMoney, "not enough money");
    money -= price.amount;
}

Price Discounted(const Price& price, const ShopEntry& entry, const Catalogue& catalogue, double now) {
    if (!entry.discount || now >= catalogue.saleEnds) return price;
    float factor = float(entry.discount) / -100.f + 1.f;
    return {price.gold, int(factor * float(price.amount))};
}

void CheckAvailable(const Request& request, const ShopEntry& entry) {
    if (entry.hidden) throw Refusal(ErrorCode::BadRequest, "not for sale");
    if (request.profile.Level() < entry.level) throw Refusal(ErrorCode::BadRequest, "the player's level is too low");
    if (entry.vip && !request.profile.IsVip(request.now)) throw Refusal(ErrorCode::BadRequest, "for VIP players only");
}

double NumberAt(const Json& object, const char* key, double least, double most) {
    auto found = object.find(key);
    if (found == object.end()) return 0;
    double number = NAN;
    if (found->is_number()) number = *found;
    if (found->is_boolean()) number = found->get<bool>();
    if (found->is_string()) {
        const std::string& text = found->get_ref<const std::string&>();
        if (std::from_chars(text.data(), text.data() + text.size(), number).ptr != text.data() + text.size()) number = NAN;
    }
    if (!(number >= least && number <= most)) throw Refusal(ErrorCode::BadRequest, std::string(key) + " is no number in its range");
    return number;
}

long long IntegerAt(const Json& object, const char* key, long long least, long long most) {
    return (long long)NumberAt(object, key, double(least), double(most));
}
