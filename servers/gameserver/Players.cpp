#include "servers/gameserver/Players.h"

#include <stdexcept>

#include "engine/net/Digest.h"
#include "servers/gameserver/ClientSettings.h"
#include "servers/gameserver/Secrets.h"
#include "servers/gameserver/catalogue/Catalogue.h"
#include "servers/gameserver/community/Board.h"

int FindPlayerByToken(Database& database, std::string_view token) {
    auto row = database.Run("SELECT player FROM sessions WHERE token = ?", Digest({token}));
    return row ? int(row.Number(0)) : 0;
}

int FindPlayerByDevice(Database& database, std::string_view device) {
    auto row = database.Run("SELECT player FROM devices WHERE device = ?", Digest({device}));
    return row ? int(row.Number(0)) : 0;
}

Profile LoadProfile(Database& database, int player) {
    auto row = database.Run("SELECT profile FROM players WHERE id = ?", player);
    if (!row) throw std::runtime_error("player " + std::to_string(player) + " has no profile");
    try {
        return Profile::FromStored(player, row.Text(0));
    } catch (const Json::exception&) {
        throw database.Damage("the profile of player " + std::to_string(player));
    }
}

void StoreProfile(Database& database, const Profile& profile) {
    database.Run("UPDATE players SET profile = ? WHERE id = ?", profile.Stored(), profile.id);
    database.Run("INSERT OR REPLACE INTO cards VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)", profile.id, profile.nickname, profile.experience,
                 (long long)profile.lastVisit, (long long)profile.vipUntil, profile.services.network, profile.services.uid,
                 profile.HidesFlag(), profile.services.country);
}

static void ForgetVisitors(Database& database, double now) {
    constexpr long long secondsRemembered = 86400, mostAtOnce = 10;
    static const char* const deletions[] = {"DELETE FROM visitors WHERE player = ?",
                                            "DELETE FROM players WHERE id = ?",
                                            "DELETE FROM cards WHERE player = ?",
                                            "DELETE FROM devices WHERE player = ?",
                                            "DELETE FROM sessions WHERE player = ?",
                                            "DELETE FROM screenshots WHERE player = ?",
                                            "DELETE FROM conversions WHERE player = ?",
                                            "DELETE FROM applications WHERE player = ?",
                                            "DELETE FROM claims WHERE player = ?",
                                            "DELETE FROM complaints WHERE about = ?",
                                            "DELETE FROM friends WHERE player = ?1 OR friend = ?1",
                                            "DELETE FROM blacklist WHERE reader = ?1 OR writer = ?1"};
    std::vector<int> gone;
    for (auto row = database.Run("SELECT player FROM visitors WHERE time < ? ORDER BY time LIMIT ?", (long long)now - secondsRemembered,
                                 mostAtOnce);
         row; row.Next())
        gone.push_back(int(row.Number(0)));
    for (int player : gone) {
        Board(database, Board::Of::Players, Board::allTime).Remove(player);
        for (auto* deletion : deletions) database.Run(deletion, player);
    }
}

void NoteStart(Database& database, int player, double now) {
    database.Run("UPDATE visitors SET time = ? WHERE player = ?", (long long)now, player);
}

void KeepPlayer(Database& database, int player) {
    database.Run("DELETE FROM visitors WHERE player = ?", player);
}

int AddPlayer(Database& database, const Catalogue& catalogue, double now) {
    // 1. The number comes first, because the nickname is made from it until the player chooses one.
    database.Run("INSERT INTO players (profile) VALUES ('')");
    Profile profile;
    profile.id = int(database.LastId());
    profile.nickname = "Player" + std::to_string(profile.id);

    // 2. Give the player what everybody starts with.
    profile.gold = catalogue.rules.gold;
    profile.silver = catalogue.rules.silver;
    profile.experience = catalogue.rules.experience;
    profile.rewards.paidLevel = profile.Level();
    profile.lastVisit = now;
    profile.installedVehicle = catalogue.FirstVehicle()->id;
    profile.vehicles[profile.installedVehicle] = {};
    profile.fuel = profile.MaxFuel(now);
    // The first tutorial is a battle. If no map is made for it, new players skip it.
    const bool hasBattleTutorial = std::ranges::any_of(catalogue.maps, &MapEntry::tutorial);
    profile.clientSettings = FirstClientSettings(std::max(catalogue.rules.tutorialsDone, hasBattleTutorial ? 0 : 1));
    for (auto [id, amount] : catalogue.rules.firstConsumables) {
        const bool isLent = catalogue.consumables.at(id).superWeapon;  // the amount is its hours
        profile.consumables[id] = isLent ? OwnedConsumable{1, now + amount * 3600.0} : OwnedConsumable{amount};
        profile.clientSettings[isLent ? "SuperWeaponsInventoryPanelItems" : "ConsumableInventoryPanelItems"].push_back(id);
    }
    StoreProfile(database, profile);
    database.Run("INSERT INTO visitors (player, time) VALUES (?, ?)", profile.id, (long long)now);
    ForgetVisitors(database, now);
    if (profile.experience) Board(database, Board::Of::Players, Board::allTime).Add(profile.id, profile.experience);
    return profile.id;
}

std::string AddDevice(Database& database, int player) {
    std::string device = RandomSecret(16);
    database.Run("INSERT INTO devices (device, player) VALUES (?, ?)", Digest({device}), player);
    return device;
}

std::string StartSession(Database& database, int player) {
    std::string token = RandomSecret(16);
    database.Run("INSERT INTO sessions (token, player) VALUES (?, ?)", Digest({token}), player);
    // Several devices may play at once, but the end of a run is never reported. So only the newest tokens stay valid.
    database.Run(
        "DELETE FROM sessions WHERE player = ?1 AND id NOT IN (SELECT id FROM sessions WHERE player = ?1 ORDER BY id DESC LIMIT 8)",
        player);
    return token;
}

// Only the latest numbers are kept. An older request that still comes counts as carried out, because nobody waits for it any more.
constexpr long long requestsKept = 200;

bool WasCarriedOut(Database& database, std::string_view token, long long number) {
    return number && database.Run(
                         "SELECT 1 FROM carriedOut WHERE session = (SELECT id FROM sessions WHERE token = ?1) "
                         "AND (number = ?2 OR number > ?2 + ?3) LIMIT 1",
                         Digest({token}), number, requestsKept);
}

void NoteCarriedOut(Database& database, int player, std::string_view token, long long number) {
    KeepPlayer(database, player);
    if (!number) return;
    const std::string session = Digest({token});
    database.Run("INSERT INTO carriedOut SELECT id, ? FROM sessions WHERE token = ?", number, session);
    database.Run("DELETE FROM carriedOut WHERE session = (SELECT id FROM sessions WHERE token = ?) AND number < ?", session,
                 number - requestsKept);
}

void MoveTo(Database& database, int player, std::string_view token, std::string_view device) {
    database.Run("UPDATE sessions SET player = ? WHERE token = ?", player, Digest({token}));
    database.Run("UPDATE devices SET player = ? WHERE device = ?", player, Digest({device}));
}
