#include <algorithm>
#include <cstdio>

#include "servers/gameserver/ClientSettings.h"
#include "servers/gameserver/Text.h"
#include "servers/gameserver/requests/Handlers.h"
#include "servers/gameserver/requests/Quests.h"

Json ProfileForGame(const Request& request) {
    Json copy = request.profile.ForGame(request.now);
    copy["EULA"] = HasAcceptedTerms(request);
    copy["Kits"] = KitsForGame(request);
    copy["Quests"] = QuestsForGame(request);
    AddDiscountLimitsForGame(request, copy);
    AddRewardsForGame(request, copy);
    AddPromotionsForGame(request, copy);
    return copy;
}

Json ProfileEnvelope(Request& request) {
    Profile& profile = request.profile;
    Json data = ProfileForGame(request);
    data["VipSilverRate"] = request.catalogue.rules.earnings.vipSilver;
    data["VipExpRate"] = request.catalogue.rules.earnings.vipExperience;
    data["SocialActivity"] = profile.services.socialActivity;
    data["IsSocialActivated"] = profile.IsLinked();
    data["ClanInfo"] = ClanForGame(request);
    data["weeklyAwards"] = TakeWonAwards(profile);
    profile.fullCopyDue = false;
    request.changed.clear();  // the copy has it all
    return {{"data", data}, {"timestamp", profile.savedAt}, {"playerId", profile.id}};
}

// The game saves with two time stamps: the save's own, and that of the copy it builds on.
Json SaveProfile(Request& request) {
    Profile& profile = request.profile;
    long long timestamp = request.form.Number("timestamp", 0, 1LL << 40);
    long long lastTimestamp = request.form.Number("lastTimestamp", 0, 1LL << 40);

    // 1. A login may lead to another player. The save is about the one who was left behind.
    if (int player = PlayerOfLogin(request); player && player != profile.id) {
        BecomePlayer(request, player);
        return {{"profile", ProfileEnvelope(request)}};
    }
    LinkLogin(request);

    // 2. The first save of a run has nothing to say yet, and one that builds on another copy is out of date: both get ours.
    if (lastTimestamp != profile.savedAt) return {{"profile", ProfileEnvelope(request)}};

    // 3. Otherwise the game's part of the profile is taken over.
    Json save = ParseJson(request.form.Text("data", 200000));
    if (!save.is_object()) throw Refusal(ErrorCode::BadRequest, "data is no object");
    TakeClientSettings(save, profile.clientSettings);
    profile.savedAt = std::max(timestamp, 1LL);
    return profile.fullCopyDue ? Json{{"profile", ProfileEnvelope(request)}} : Json();
}

Json AcceptTerms(Request& request) {
    request.profile.services.termsAccepted = true;
    return {};
}

// Reports of the game's own errors and steps, for whoever runs the server. Their further fields may hold what a log must not.
Json LogMessage(Request& request) {
    std::string location = ForLog(request.form.Text("location", 1000)), action = ForLog(request.form.Text("action", 1000));
    std::fprintf(stderr, "player %d reports %s: %s\n", request.profile.id, location.c_str(), action.c_str());
    return {};
}

Json ChangeNickname(Request& request) {
    const std::string& nickname = request.form.Text("nick", 56);
    if (!IsName(nickname, 14)) throw Refusal(ErrorCode::BadNickname, "a bad nickname");

    // The first one costs nothing.
    if (request.profile.nicknameEntered) Pay(request.profile, request.catalogue.rules.nicknameChange);
    request.profile.nickname = nickname;
    request.profile.nicknameEntered = true;
    return {};
}

Json RejectNickname(Request& request) {
    request.profile.nicknameRejected = true;
    return {};
}
