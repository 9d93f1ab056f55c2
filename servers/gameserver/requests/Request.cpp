#include "servers/gameserver/requests/Request.h"

#include <algorithm>
#include <climits>

#include "servers/gameserver/Calendar.h"
#include "servers/gameserver/Players.h"
#include "servers/gameserver/Presence.h"
#include "servers/gameserver/requests/Handlers.h"

int AskingPlayer(Database& database, const Form& form) {
    const std::string_view token = form.IfGiven("token");
    int player = FindPlayerByToken(database, token);
    if (!player)
        throw Refusal(token.empty() ? Http::Error::InternalInvalidParameters : Http::Error::PlayerUnknownToken, "an unknown token");
    return player;
}

// Nothing happens at midnight itself, and a new day alone isn't written to disk: until something else changes the profile, each request
// does this again. So midnight brings no peak of load, however many are playing.
static void BeginDay(Request& request) {
    RewardState& rewards = request.profile.rewards;
    ServiceState& services = request.profile.services;
    int today = DayOf(request.now);
    rewards.daysInARow = today == rewards.day + 1 ? rewards.daysInARow + 1 : 1;
    rewards.day = today;
    rewards.battlesToday = {};
    rewards.wheelTurns = 0;
    services.videosToday = 0;
    if (!services.firstVisit) services.firstVisit = request.now;
    SettleWeek(request);
}

// The machine's clock may have been ahead when the player was last here. The days reached then are moved to yesterday, and waiting times
// are cut short, so that the player needn't wait for those dates. What was bought for a limited time stays.
static void ForgetDaysToCome(Request& request) {
    constexpr double longestAhead = 60;  // seconds; a battle may be paid for a little more than its time: for a quest, or a can of fuel
    Profile& profile = request.profile;
    RewardState& rewards = profile.rewards;
    if (profile.paidUntil > request.now + longestAhead) profile.paidUntil = 0;  // not `now`: a battle that goes on is paid from its start
    const Community& chat = request.catalogue.community;
    double& chatBusyUntil = profile.services.chatBusyUntil;
    if (chatBusyUntil > request.now + chat.secondsAMessage * chat.messagesInARow) chatBusyUntil = request.now;
    if (rewards.wheelRestsUntil > request.now + request.catalogue.prizes.wheelRest) rewards.wheelRestsUntil = request.now;

    const double longestDelivery = std::ranges::max(request.catalogue.deliveryMinutes) * 60;
    for (auto& [id, vehicle] : profile.vehicles)
        if (vehicle.moduleReadyTime > request.now + longestDelivery) vehicle.moduleReadyTime = request.now;

    const int today = DayOf(request.now), ahead = rewards.day - (today - 1);
    if (rewards.day <= today + 1) return;  // the player waits until tomorrow at most
    for (int* day : {&rewards.day, &rewards.bonusFirstDay, &rewards.bonusLastDay, &rewards.kitGoldLastDay, &rewards.inviteDay})
        if (*day > today) *day -= ahead;
    // Quests have running numbers: a day's first one is the day's number times `questsADay`.
    if (rewards.paidQuest >= (today + 1) * questsADay) rewards.paidQuest -= ahead * questsADay;
}

static void LoadAsOfNow(Request& request, int player) {
    if (request.settings.banned.contains(player))
        throw Refusal(Http::Error::PlayerBanned, "player " + std::to_string(player) + " is banned");
    request.profile = LoadProfile(request.database, player);
    ForgetDaysToCome(request);
    request.profile.CatchUp(request.now, request.catalogue);
    int today = DayOf(request.now), storedDay = request.profile.rewards.day;
    if (storedDay < today) BeginDay(request);

    // Each run is told of a new day once, even if another device or a web page has begun it.
    int toldDay = request.presence.DayOfRun(request.form.IfGiven("token"));
    if ((toldDay ? toldDay : storedDay) < today)
        request.changed.insert(request.changed.end(),
                               {"DailyBattleBonus", "NextDayServerTime", "DaysInARow", "DoubleExpTanks", "WheelOfFortune", "Quests", "Gold",
                                "Silver", "Ads", "GoldKitAwardIsObtained", "IsFuelForInviteAvailable"});
}

void AsPlayer(Request& request, int player, const std::function<void()>& work) {
    LoadAsOfNow(request, player);
    const Profile before = request.profile;
    work();
    if (request.profile != before) {
        StoreProfile(request.database, request.profile);
        KeepPlayer(request.database, request.profile.id);  // players who have only ever started the game may be forgotten
    }
    request.presence.Note(request.profile.id, request.now);
}

void ChangeProfile(Request& request, int player, const std::function<void(Profile&)>& change) {
    if (player == request.profile.id) return change(request.profile);
    Profile profile = LoadProfile(request.database, player);
    change(profile);
    StoreProfile(request.database, profile);
}

void BecomePlayer(Request& request, int player) {
    const int before = request.profile.id;
    MoveTo(request.database, player, request.form.IfGiven("token"), request.form.IfGiven("device"));
    LoadAsOfNow(request, player);
    TakePurchasesAlong(request, before);
}

bool HasAcceptedTerms(const Request& request) {
    return !request.settings.askForTerms || request.profile.services.termsAccepted;
}

void Pay(Request& request, const Price& price) {
    // The game sends the price that it has shown in the field for its currency. An older game sends neither.
    constexpr const char* shown[] = {"shownSilver", "shownGold"};
    const Form& form = request.form;
    const bool isRaised =
        form.Has(shown[price.gold]) ? form.Number(shown[price.gold], 0, INT_MAX) < price.amount : form.Has(shown[!price.gold]);
    if (isRaised) throw Refusal(Http::Error::ShopPriceRaised, "the game has shown another price");

    Amount& money = price.gold ? request.profile.gold : request.profile.silver;
    if (money < price.amount) throw Refusal(Http::Error::ShopNotEnoughMoney, "not enough money");
    money -= price.amount;
}

Price Discounted(const Price& price, const ShopEntry& entry, const Catalogue& catalogue, double now) {
    if (!entry.discount || now - clockLag >= catalogue.SaleEnds(now)) return price;
    return {price.gold, GameRules::Discounted(double(price.amount), entry.discount)};
}

void CheckAvailable(const Request& request, const ShopEntry& entry) {
    if (entry.hidden) throw Refusal("not for sale");
    if (request.profile.Level() < entry.level) throw Refusal("the player's level is too low");
    if (entry.vip && !request.profile.IsVip(request.now)) throw Refusal("for VIP players only");
}
