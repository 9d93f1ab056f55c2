#pragma once
#include <algorithm>
#include <array>
#include <map>
#include <string>
#include <vector>

#include "servers/gameserver/Json.h"
#include "servers/gameserver/Price.h"
#include "servers/gameserver/ProfileState.h"
#include "servers/gameserver/wording/Language.h"

struct Catalogue;

constexpr std::array<const char*, 5> moduleNames = {"Cannon", "Reloader", "Armor", "Engine", "Tracks"};
constexpr int noModule = -1;
constexpr Amount mostOwned = 2000000000;  // the game counts in 32 bits

// A camouflage or decal rented for one vehicle.
struct RentedOutfit {
    int id = 0;
    double lifetime = 0;   // hours, as bought
    double deathTime = 0;  // when the rent ends
    bool operator==(const RentedOutfit&) const = default;
};

// Rents an outfit; new hours are added to those that are left.
void AddOutfit(std::vector<RentedOutfit>& rented, int id, double hours, double now);

struct OwnedVehicle {
    std::array<int, moduleNames.size()> moduleLevels{};
    int awaitedModule = noModule;  // its level rises when it arrives
    double moduleReadyTime = 0;
    int camouflage = 0, decal = 0;  // installed; 0 for none
    std::vector<RentedOutfit> camouflages, decals;
    int battles = 0;

    void ReceiveModule();  // the awaited one
    bool operator==(const OwnedVehicle&) const = default;
};

struct OwnedConsumable {
    int count = 0;
    double deathTime = 0;  // when a super weapon's rent ends; 0: never
    bool operator==(const OwnedConsumable&) const = default;
};

int LevelOf(Amount experience);

// Everything about one player. All times are Unix seconds.
struct Profile {
    int id = 0;
    std::string nickname;
    bool nicknameEntered = false, nicknameRejected = false;
    std::string email;

    Amount gold = 0, silver = 0, experience = 0;  // never below 0, nor above `mostOwned`
    double fuel = 0;                              // at the last visit; it grows with time
    double lastVisit = 0;
    double vipUntil = 0;

    int installedVehicle = 0;
    std::map<int, OwnedVehicle> vehicles;
    std::map<int, OwnedConsumable> consumables;

    Json clientSettings = Json::object();  // what the game alone decides: options, tutorials, panels (ClientSettings.h)

    // The last save that was accepted from the game. Each save has a time stamp, and names the stamp of the save on which it builds.
    long long savedAt = 1;    // its own stamp, never 0: a game that names 0 has no copy yet, and is sent one
    long long savedOnto = 0;  // the stamp that it named; a game that missed the answer names it again
    std::string savedBy;      // the run of the game that sent it

    double paidUntil = 0;  // each minute of battle is paid only once: no battle earns anything for the time before this

    RewardState rewards;
    ServiceState services;
    bool fullCopyDue = false;  // see TellGameWithNextSave
    bool copySent = false;     // the answer to the last save held the whole profile, and may have got lost

    bool operator==(const Profile&) const = default;
    int Level() const { return LevelOf(experience); }
    bool IsLinked() const { return !services.network.empty(); }
    Language LanguageOr(Language otherwise = Language::English()) const;  // the one that the player's game uses
    bool HidesFlag() const { return clientSettings.value("HideMyFlag", false); }
    Json Totals() const;  // of all battles, as the game has reported them; the server can't check them
    bool IsVip(double now) const { return vipUntil > now; }
    int MaxFuel(double now) const;
    void AddVip(double seconds, double now) { vipUntil = std::max(vipUntil, now) + seconds; }
    void Receive(const Price& money);

    // Some values reach the game only with the whole profile, such as clan, network, awards and unread replies. Call this after changing
    // one of them: the answer to the game's next save then holds everything.
    void TellGameWithNextSave() { fullCopyDue = true; }

    // Applies what happens by time alone: fuel grows, modules arrive, rents end.
    void CatchUp(double now, const Catalogue& catalogue);

    // The player's belongings and settings, under the game's keys.
    Json ForGame(double now) const;

    std::string Stored() const;
    static Profile FromStored(int id, std::string_view text);

private:
    Json Belongings() const;
};

// The game counts most of its times from the start of 1971. VIP time, the next day and the ends of sales are Unix times there, too.
constexpr double gameTimeStart = 31536000;
