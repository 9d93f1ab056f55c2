#pragma once
#include <string>
#include <string_view>

#include "servers/gameserver/Profile.h"
#include "servers/gameserver/storage/Database.h"

// Players in the database, and how the server recognizes them: by the id that it once gave a device, and by the token of a run. Both are
// secrets, so the database holds only their digests.

int FindPlayerByToken(Database& database, std::string_view token);  // 0 for none
int FindPlayerByDevice(Database& database, std::string_view device);

Profile LoadProfile(Database& database, int player);
void StoreProfile(Database& database, const Profile& profile);  // also updates the player's card (Cards.h)

// Players who never play mustn't fill the disk. A player who has only ever started the game is forgotten a day after the last start, when
// new players come. Their game then gets a new player and loses nothing.
int AddPlayer(Database& database, const Catalogue& catalogue, double now);
void NoteStart(Database& database, int player, double now);
void KeepPlayer(Database& database, int player);  // for good, because they have done more than start the game

// Returns the id by which a new device identifies itself from now on.
std::string AddDevice(Database& database, int player);

// Returns a new token, for one run of the game.
std::string StartSession(Database& database, int player);

// For requests that must not be carried out twice. The game numbers the requests of a run; 0: a request without a number.
bool WasCarriedOut(Database& database, std::string_view token, long long number);
void NoteCarriedOut(Database& database, int player, std::string_view token, long long number);

// Moves this run and this device to another player, the one who logged in.
void MoveTo(Database& database, int player, std::string_view token, std::string_view device);
