#include <algorithm>

#include "servers/gameserver/Text.h"
#include "servers/gameserver/requests/Handlers.h"

// Videos, messages, offers and ratings. The server can't check whether a video was watched or a game installed, so each has a limit.

static bool HasVideosLeft(const Request& request) {
    return request.profile.services.videosToday < request.catalogue.promotions.videosADay;
}

// Videos are offered in two places: after a battle, and beside a module that is being delivered.
static bool IsAfterBattle(const Form& form) {
    const std::string& screen = form.Text("screen", 20);
    if (screen != "afterBattle" && screen != "delivery") throw Refusal("no such screen");
    return screen == "afterBattle";
}

static void DoubleLastBattle(Request& request) {
    const BattleIncome income = std::exchange(request.profile.services.incomeToDouble, {});
    if (income == BattleIncome{}) throw Refusal("no battle is left to double");
    request.profile.rewards.battlesToday += income;  // counts towards what battles may pay in a day
    request.profile.Receive(Price::Silver(income.silver));
    request.profile.Receive(Price::Gold(income.gold));
    EarnExperience(request, income.experience);
}

Json RewardVideo(Request& request) {
    Profile& profile = request.profile;
    if (!HasVideosLeft(request)) throw Refusal("enough videos for today");
    if (IsAfterBattle(request.form)) {
        DoubleLastBattle(request);
    } else {
        OwnedVehicle& vehicle = profile.vehicles.at(profile.installedVehicle);
        if (vehicle.awaitedModule == noModule) return {};  // it arrived during the video
        if (vehicle.moduleReadyTime - request.now > request.catalogue.promotions.videoDeliverySeconds)
            throw Refusal("the delivery is too far off for a video");
        vehicle.ReceiveModule();
    }
    profile.services.videosToday++;
    return {};
}

Json NoteCanceledVideo(Request& request) {
    IsAfterBattle(request.form);  // refuses any other screen
    request.profile.services.videosCanceled++;
    return {};
}

// What the attribution service says about how the player came to the game. Only the first report is kept.
Json KeepConversion(Request& request) {
    request.database.Run("INSERT OR IGNORE INTO conversions (player, text) VALUES (?, ?)", request.profile.id,
                         request.form.Text("conversionData", 8192));
    return {};
}

static bool IsDue(const Request& request, const NotificationEntry& notification, double until) {
    return request.profile.Level() >= notification.level && request.now >= notification.from && request.now < until &&
           !request.profile.services.answeredNotifications.contains(notification.id);
}

Json AnswerNotification(Request& request) {
    const NotificationEntry& notification = Find(request.catalogue.promotions.notifications, request.form.Number("id", 1, 1000000));
    const std::string& button = request.form.Text("button", 10);
    if (std::ranges::none_of(notification.buttons, [&](const Json& own) { return own["button"] == button; }))
        throw Refusal("the notification has no such button");
    if (!IsDue(request, notification, notification.until + timeToAccept)) return {};  // another device has answered it, or it expired

    request.profile.services.answeredNotifications.insert(notification.id);
    if (button == "Acquire")
        for (const Reward& reward : notification.rewards) Give(request, reward);
    return {};
}

// The offer whose id ends the path.
static const OfferEntry& NamedOffer(const Request& request) {
    auto& offers = request.catalogue.promotions.offers;
    auto offer = std::ranges::find(offers, request.path.substr(request.path.rfind('/') + 1), &OfferEntry::id);
    if (offer == offers.end() || !offer->enabled) throw Refusal("no such offer");
    return *offer;
}

Json ClickOffer(Request& request) {
    request.profile.services.offers.try_emplace(NamedOffer(request).id, false);
    return {};
}

Json InstallOffer(Request& request) {
    const OfferEntry& offer = NamedOffer(request);
    auto clicked = request.profile.services.offers.find(offer.id);
    if (clicked == request.profile.services.offers.end()) throw Refusal("the offer wasn't clicked");
    if (!std::exchange(clicked->second, true)) request.profile.Receive(offer.reward);
    return {};
}

Json RateGame(Request& request) {
    ServiceState& services = request.profile.services;
    const Price& award = request.catalogue.promotions.forRating;
    services.askedToRate = true;
    if (award.amount && !std::exchange(services.paidForRating, true)) request.profile.Receive(award);
    return {};
}

// This player counts as asked, too. The game asks again only while it can promise an award.
Json DeclineRating(Request& request) {
    request.profile.services.askedToRate = true;
    return {};
}

void WriteToSupport(Request& request, std::string message, const std::string& email) {
    constexpr int mostADay = 10;
    std::erase(message, '\r');  // browsers count a line break as one character, but send two
    if (!IsMessage(message, 300)) throw Refusal(Http::Error::InternalInvalidFeedbackMessage, "a bad message");
    int player = request.profile.id;
    long long now = (long long)request.now;
    if (request.database.Run("SELECT count(*) FROM support WHERE player = ? AND NOT isReply AND time > ?", player, now - 86400).Number(0) >=
        mostADay)
        throw Refusal(Http::Error::InternalInvalidFeedbackMessage, "enough messages for today");
    request.database.Run("INSERT INTO support (player, isReply, text, email, time) VALUES (?, 0, ?, ?, ?)", player, message, email, now);
}

Json TakeFeedback(Request& request) {
    // Both limits are far above what is allowed, so that texts that are too long are refused as bad feedback, too.
    const std::string& email = request.form.Text("email", 10000);
    if (!IsLine(email, 320) || email.find('@') == std::string::npos)
        throw Refusal(Http::Error::InternalInvalidFeedbackMessage, "no e-mail address");
    WriteToSupport(request, request.form.Text("message", 10000), email);
    return {};
}

static Json NotificationsForGame(const Request& request) {
    const Language language = request.profile.LanguageOr();
    Json list = Json::array();
    for (auto& [id, notification] : request.catalogue.promotions.notifications) {
        if (!IsDue(request, notification, notification.until)) continue;
        list.push_back({{"id", id},
                        {"header", notification.header.In(language)},
                        {"text", notification.text.In(language)},
                        {"buttons", notification.buttons}});
        if (!notification.picture.empty()) list.back()["imageUri"] = notification.picture;
    }
    return list;
}

void AddPromotionsForGame(const Request& request, Json& copy) {
    const ServiceState& services = request.profile.services;
    const Promotions& promotions = request.catalogue.promotions;
    bool videos = HasVideosLeft(request);
    copy["Ads"] = {{"afterBattleScreen", {{"show", videos && services.incomeToDouble != BattleIncome{}}}},
                   {"deliveryScreen", {{"show", videos}, {"timeToShow", promotions.videoDeliverySeconds}}},
                   {"platform", promotions.videoNetwork}};
    copy["Notifications"] = NotificationsForGame(request);
    Json& offers = copy["BravikOffers"] = Json::object();
    for (auto& [id, installed] : services.offers) offers[id]["status"] = installed ? "Installed" : "Clicked";
    copy["IsGameRated"] = services.askedToRate;
    copy["RatedForBonus"] = services.paidForRating;
    copy["UnreadMessages"] = services.unreadReplies;
}
