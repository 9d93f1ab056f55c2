#include "game/link/networks/Player.h"

#include "game/foundation/tools/Format.h"
#include "game/link/requests/JsonPrefs.h"
#include "game/options/GameDataClock.h"
#include "rules/GameRules.h"

Tanks::Models::Player::Player(SocialPlatform platform, std::string uid, std::string firstName, std::string lastName, std::string avatarUrl)
    : social(Social{platform, std::move(uid), std::move(firstName), std::move(lastName), std::move(avatarUrl)}) {}

Tanks::Models::Player Tanks::Models::Player::Create(const JsonPrefs& prefs) {
    Player player;
    prefs.Read("id", player.id);
    prefs.Read("nickName", player.nickName);
    prefs.Read("score", player.score);
    prefs.Read("lastActiveTime", player.lastActivityTimestamp);
    prefs.Read("isVip", player.isVip);
    player.social = Social::Create(prefs);
    if (const Json* clan = prefs.ValueObjectDict("clan", nullptr)) player.clan = Clan::Create(JsonPrefs(*clan));
    return player;
}

bool Tanks::Models::Player::IsOnline() const {
    return lastActivityTimestamp > 0 && GameData::CorrectedCurrentTimeStamp() - double(lastActivityTimestamp) < GameRules::secondsOnline;
}

std::string Tanks::Models::Player::ToString() const {
    return Format("[Player: Id={0}, NickName={1}, Score={2}, Social={3}, LastActivityTimestamp={4}, Vip={5}, Clan={6}]", id, nickName,
                  score, social ? social->ToString() : "", lastActivityTimestamp, isVip, clan ? clan->ToString() : "");
}
