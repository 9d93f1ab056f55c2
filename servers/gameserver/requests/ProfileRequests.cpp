#include <algorithm>
#include <cstdio>

#include "servers/gameserver/ClientSettings.h"
#include "servers/gameserver/Text.h"
#include "servers/gameserver/requests/Handlers.h"

Json ProfileEnvelope(const Request& request) {
    const Profile& profile = request.profile;
    Json data = profile.ForGame(request.now);
    data["VipSilverRate"] = request.catalogue.rules.earnings.vipSilver;
    data["VipExpRate"] = request.catalogue.rules.earnings.vipExperience;
    return {{"data", data}, {"timestamp", profile.savedAt}, {"playerId", profile.id}};
}

// The game saves with two time stamps: the save's own, and that of the copy it builds on.
Json SaveProfile(Request& request) {
    Profile& profile = request.profile;
    long long timestamp = request.form.Number("timestamp", 0, 1LL << 40);
    long long lastTimestamp = request.form.Number("lastTimestamp", 0, 1LL << 40);

    // 1. The first save of a run has nothing to say yet, and one that builds on another copy is out of date: both get ours.
    if (lastTimestamp != profile.savedAt) return {{"profile", ProfileEnvelope(request)}};

    // 2. Otherwise the game's part of the profile is taken over.
    Json save = ParseJson(request.form.Text("data", 200000));
    if (!save.is_object()) throw Refusal(ErrorCode::BadRequest, "data is no object");
    TakeClientSettings(save, profile.clientSettings);
    profile.savedAt = std::max(timestamp, 1LL);
    return {};
}

// Reports of the game's own errors and steps, for whoever runs the server. Their further fields may hold what a log must not.
Json LogMessage(Request& request) {
    std::string location = ForLog(request.form.Text("location", 1000)), action = ForLog(request.form.Text("action", 1000));
    std::fprintf(stderr, "player %d reports %s: %s\n", request.profile.id, location.c_str(), action.c_str());
    return {};
}

Json ChangeNickname(Request& request) {
    // 1. A name of 1 to 14 characters, none of them invisible, no blanks at the ends.
    const std::string& nickname = request.form.Text("nick", 56);
    auto characters = Characters(nickname).value();  // a form holds nothing but UTF-8
    auto isInvisible = [](char32_t c) {
        return c < 0x20 || (c >= 0x7f && c < 0xa1) || (c >= 0x2000 && c < 0x2010) || (c >= 0x2028 && c < 0x2030) ||
               (c >= 0x205f && c < 0x2070) || c == 0x3000 || c == 0xfeff || (c >= 0xfff0 && c <= 0xffff);
    };
    if (characters.empty() || characters.size() > 14 || std::ranges::any_of(characters, isInvisible) || characters.front() == ' ' ||
        characters.back() == ' ')
        throw Refusal(ErrorCode::BadNickname, "a bad nickname");

    // 2. The first one costs nothing.
    if (request.profile.nicknameEntered) Pay(request.profile, request.catalogue.rules.nicknameChange);
    request.profile.nickname = nickname;
    request.profile.nicknameEntered = true;
    return {};
}

Json RejectNickname(Request& request) {
    request.profile.nicknameRejected = true;
    return {};
}
