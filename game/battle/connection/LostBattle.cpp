#include "game/battle/connection/LostBattle.h"

#include <sstream>

#include "engine/device/Preferences.h"
#include "engine/net/RealtimeClient.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/connection/MatchMaker.h"
#include "game/battle/connection/RoomProperties.h"
#include "game/link/profile/GameDataModes.h"

static constexpr const char* key = "Battle";

// The saved text begins with what the player chose. The room's name and the player's session follow.
static std::string Choice(int map) {
    std::ostringstream choice;
    choice << map << ' ' << int(GameData::Mode()) << ' ' << GameManager::vehicleGroup << ' ';
    return choice.str();
}

void LostBattle::Remember() {
    const Room* room = Realtime().CurrentRoom();
    if (!room || Realtime().OfflineMode()) return;
    Preferences::SetText(key, Choice(RoomProperties::Here().Map()) + room->name + ' ' + Realtime().session);
    Preferences::Flush();
}

void LostBattle::Forget() {
    Preferences::Delete(key);
}

LostBattle::Way LostBattle::TakeWayBack(MapId map) {
    const std::string lost = Preferences::GetText(key), choice = Choice(int(map));
    Way way;
    if (lost.starts_with(choice)) std::istringstream(lost.substr(choice.size())) >> way.room >> way.session;
    Forget();
    return Matchmaking::MatchMaker::refusingRooms.contains(way.room) ? Way{} : way;
}
