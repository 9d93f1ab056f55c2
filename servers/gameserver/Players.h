#pragma once
#include <string>
#include <string_view>

#include "servers/gameserver/Profile.h"
#include "servers/gameserver/storage/Database.h"

// Players in the database, and what tells which one is asking: the id that the server once gave a device, and the token of a run.
// Both are secrets, so the database holds their digests only.

int FindPlayerByToken(Database& database, std::string_view token);  // 0 for none
int FindPlayerByDevice(Database& database, std::string_view device);

Profile LoadProfile(Database& database, int player);
void StoreProfile(Database& database, const Profile& profile);  // and the player's card (Cards.h)

// Nobody may fill the disk with players who never play: a player who has only ever started the game is forgotten a day after his last
// start, when others come new. His game then gets a new player and loses nothing.
int AddPlayer(Database& database, const Catalogue& catalogue, double now);
void NoteStart(Database& database, int player, double now);
void KeepPlayer(Database& database, int player);  // for good: he has done more than start the game

// The id with which a new device will name itself from now on.
std::string AddDevice(Database& database, int player);

// A fresh token for one run of the game.
std::string StartSession(Database& database, int player);

// Requests that must not be carried out twice. The game numbers the requests of a run; 0: a request without a number.
bool WasCarriedOut(Database& database, std::string_view token, long long number);
void NoteCarriedOut(Database& database, int player, std::string_view token, long long number);

// From now on this run and this device belong to another player: the one who logged in.
void MoveTo(Database& database, int player, std::string_view token, std::string_view device);
