#include <algorithm>

#include "engine/net/Digest.h"
#include "engine/net/GuardedLog.h"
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
    data["IsSocialActivated"] = profile.IsLinked();  // the game's name for it
    data["ClanInfo"] = ClanForGame(request);
    data["weeklyAwards"] = WonAwardsForGame(profile);
    request.changed.clear();  // the copy holds everything
    return {{"data", data}, {"timestamp", profile.savedAt}, {"playerId", profile.id}};
}

// The game saves with two time stamps: the save's own, and that of the copy it builds on.
Json SaveProfile(Request& request) {
    Profile& profile = request.profile;
    long long timestamp = request.form.Number("timestamp", 0, 1LL << 40);
    long long lastTimestamp = request.form.Number("lastTimestamp", 0, 1LL << 40);

    // 1. A login may lead to another player. Then the save is dropped, because it is about the previous one.
    if (int player = PlayerOfLogin(request); player && player != profile.id) {
        BecomePlayer(request, player);
        return {{"profile", ProfileEnvelope(request)}};
    }
    LinkLogin(request);

    // 2. Some things are taken from any save: which awards the player has seen, and a new player's language, which the server uses, too.
    const Json save = request.form.Has("data") ? ParseJson(request.form.Text("data", 200000)) : Json();
    if (save.is_object()) ForgetSeenAwards(profile, save.value("SeenWeeklyAwards", Json()));
    const char* const language = "LanguageIndex";
    if (!profile.clientSettings.contains(language) && save.is_object() && save.contains(language))
        TakeClientSettings({{language, save[language]}}, profile.clientSettings);

    // 3. A save that doesn't build on the server's copy is answered with that copy. It is either a run's first one, which has a beginner's
    //    values, or out of date. But a game that missed the answer to its last save still builds on the copy before, and knows everything
    //    that it has sent.
    const std::string run = Digest({request.form.IfGiven("token")}).substr(0, 16);  // each run has a token of its own
    const bool hasMissedAnswer = run == profile.savedBy && lastTimestamp == profile.savedOnto;
    if (lastTimestamp != profile.savedAt && !hasMissedAnswer) return {{"profile", ProfileEnvelope(request)}};

    // 4. Otherwise the game's part of the profile is taken over.
    if (!save.is_object()) throw Refusal("data is no object");
    TakeClientSettings(save, profile.clientSettings);
    profile.savedAt = std::max(timestamp, 1LL);  // 0 is for games without a copy
    profile.savedOnto = lastTimestamp;
    profile.savedBy = run;
    if (hasMissedAnswer && profile.copySent) profile.fullCopyDue = true;  // the whole copy was in the answer that got lost
    if (!save.contains("SeenWeeklyAwards") && !profile.fullCopyDue)
        profile.rewards.wonAwards.clear();  // older games never say which ones the player has seen, but had them all in their last copy
    profile.copySent = std::exchange(profile.fullCopyDue, false);
    return profile.copySent ? Json{{"profile", ProfileEnvelope(request)}} : Json();
}

Json AcceptTerms(Request& request) {
    request.profile.services.termsAccepted = true;
    return {};
}

// Reports of the game's own errors and steps, for the host. Their other fields may hold what doesn't belong in a log.
Json LogMessage(Request& request) {
    const std::string who = "player " + std::to_string(request.profile.id) + " reports ";
    request.log.Tell(who, who + request.form.Text("location", 1000) + ": " + request.form.Text("action", 1000), request.now);
    return {};
}

Json ChangeNickname(Request& request) {
    const std::string nickname = request.form.Typed("nick", 4 * GameRules::longestNickname);  // bytes
    if (!IsName(nickname, GameRules::longestNickname)) throw Refusal(Http::Error::InternalInvalidNickname, "a bad nickname");

    // The first one is free, and so is the current one: the game asks again when an answer was late or lost.
    const bool isNew = nickname != request.profile.nickname;
    if (request.profile.nicknameEntered && isNew) Pay(request, request.catalogue.rules.nicknameChange);
    request.profile.nickname = nickname;
    request.profile.nicknameEntered = true;
    return {};
}

// The player doesn't want to choose a nickname, and isn't asked again.
Json RejectNickname(Request& request) {
    request.profile.nicknameRejected = true;
    return {};
}
