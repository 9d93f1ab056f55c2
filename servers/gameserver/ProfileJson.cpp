#include <algorithm>
#include <cassert>
#include <climits>

#include "servers/gameserver/Profile.h"

// Converts profiles to the form that the game reads. The player's belongings are stored under the same keys.

// Stores only what differs from a new player's state: most of it never does, and every request reads the profile. The macros of
// ProfileState.h convert to and from nlohmann::json, which doesn't keep the order of its keys; Json does.
template <class State>
static Json StoredState(const State& state) {
    static const nlohmann::json fresh = State();
    nlohmann::json all = state;
    Json stored = Json::object();
    for (auto& [key, value] : all.items())
        if (value != fresh[key]) stored[key] = Json(value);
    assert(nlohmann::json(stored).template get<State>() == state);  // otherwise the macro lacks a field
    return stored;
}

template <class State>
static State StateFrom(const Json& stored, const char* key) {
    return stored.contains(key) ? nlohmann::json(stored[key]).get<State>() : State();
}

static Json OutfitsForGame(const std::vector<RentedOutfit>& outfits) {
    Json list = Json::array();
    for (auto& outfit : outfits)
        list.push_back({{"id", outfit.id}, {"lifetime", outfit.lifetime}, {"deathTime", outfit.deathTime - gameTimeStart}});
    return list;
}

static std::vector<RentedOutfit> OutfitsFrom(const Json& list) {
    std::vector<RentedOutfit> outfits;
    for (auto& outfit : list)
        outfits.push_back({outfit.at("id"), outfit.at("lifetime"), outfit.at("deathTime").get<double>() + gameTimeStart});
    return outfits;
}

static Json VehicleForGame(int id, const OwnedVehicle& vehicle) {
    bool awaits = vehicle.awaitedModule != noModule;
    Json levels;
    for (size_t i = 0; i < moduleNames.size(); i++) levels[moduleNames[i]] = vehicle.moduleLevels[i];
    return {{"tankId", id},
            {"awaitedModule", awaits ? moduleNames[vehicle.awaitedModule] : "None"},
            {"moduleReadyTime", awaits ? vehicle.moduleReadyTime - gameTimeStart : 0},
            {"camouflageId", vehicle.camouflage},
            {"decalId", vehicle.decal},
            {"battlesCount", vehicle.battles},
            {"ownedCamouflages", OutfitsForGame(vehicle.camouflages)},
            {"ownedDecals", OutfitsForGame(vehicle.decals)},
            {"moduleLevels", levels}};
}

static OwnedVehicle VehicleFrom(const Json& json) {
    OwnedVehicle vehicle;
    auto awaited = std::ranges::find(moduleNames, json.at("awaitedModule").get<std::string>());
    if (awaited != moduleNames.end()) {
        vehicle.awaitedModule = int(awaited - moduleNames.begin());
        vehicle.moduleReadyTime = json.at("moduleReadyTime").get<double>() + gameTimeStart;
    }
    vehicle.camouflage = json.at("camouflageId");
    vehicle.decal = json.at("decalId");
    vehicle.battles = json.at("battlesCount");
    vehicle.camouflages = OutfitsFrom(json.at("ownedCamouflages"));
    vehicle.decals = OutfitsFrom(json.at("ownedDecals"));
    for (size_t i = 0; i < moduleNames.size(); i++) vehicle.moduleLevels[i] = json.at("moduleLevels").value(moduleNames[i], 0);
    return vehicle;
}

// The game counts these seconds up to 2038, and would take a later end for none at all.
static int Countable(double seconds) {
    return int(std::min(seconds, double(INT_MAX)));
}

Json Profile::Belongings() const {
    Json json = {{"Gold", gold},
                 {"Silver", silver},
                 {"NickName", nickname},
                 {"Email", email},
                 {"Experience", experience},
                 {"Fuel", fuel},
                 {"LastVisit", lastVisit - gameTimeStart},
                 {"CurrentTank", installedVehicle},
                 {"VipExpiration", (long long)vipUntil},  // in Unix seconds, unlike the other times
                 {"NickEntered", nicknameEntered},
                 {"NickRejected", nicknameRejected}};

    Json& owned = json["Tanks"] = Json::object();
    for (auto& [id, vehicle] : vehicles) owned[std::to_string(id)] = VehicleForGame(id, vehicle);

    Json& stock = json["Consumables"] = Json::object();
    for (auto& [id, consumable] : consumables) {
        int deathTime = consumable.deathTime ? Countable(consumable.deathTime - gameTimeStart) : 0;
        stock[std::to_string(id)] = {{"id", id}, {"count", consumable.count}, {"deathTime", deathTime}};
    }
    return json;
}

Json Profile::ForGame(double now) const {
    Json copy = Belongings();
    copy["MaxFuel"] = MaxFuel(now);
    copy["VipExpiration"] = Countable(vipUntil);
    for (auto& [key, value] : clientSettings.items()) copy[key] = value;
    return copy;
}

std::string Profile::Stored() const {
    Json stored = Belongings();
    stored["ClientSettings"] = clientSettings;
    stored["SavedAt"] = savedAt;
    stored["SavedOnto"] = savedOnto;
    stored["SavedBy"] = savedBy;
    stored["PaidUntil"] = paidUntil;
    stored["Rewards"] = StoredState(rewards);
    stored["Services"] = StoredState(services);
    stored["FullCopyDue"] = fullCopyDue;
    stored["CopySent"] = copySent;
    return stored.dump();
}

Profile Profile::FromStored(int id, std::string_view text) {
    Json stored = ParseJson(text);
    Profile profile;
    profile.id = id;
    const auto owned = [&](const char* key) { return std::clamp(stored.at(key).get<Amount>(), Amount(0), mostOwned); };
    profile.gold = owned("Gold");
    profile.silver = owned("Silver");
    profile.nickname = stored.at("NickName");
    profile.email = stored.at("Email");
    profile.experience = owned("Experience");
    profile.fuel = stored.at("Fuel");
    profile.lastVisit = stored.at("LastVisit").get<double>() + gameTimeStart;
    profile.installedVehicle = stored.at("CurrentTank");
    profile.vipUntil = stored.at("VipExpiration");
    profile.nicknameEntered = stored.at("NickEntered");
    profile.nicknameRejected = stored.at("NickRejected");
    for (auto& [key, vehicle] : stored.at("Tanks").items()) profile.vehicles[vehicle.at("tankId")] = VehicleFrom(vehicle);
    for (auto& [key, consumable] : stored.at("Consumables").items()) {
        double deathTime = consumable.at("deathTime");
        profile.consumables[consumable.at("id")] = {consumable.at("count"), deathTime ? deathTime + gameTimeStart : 0};
    }

    profile.clientSettings = std::move(stored.at("ClientSettings"));
    profile.savedAt = stored.at("SavedAt");
    profile.savedOnto = stored.value("SavedOnto", 0LL);
    profile.savedBy = stored.value("SavedBy", "");
    profile.paidUntil = stored.at("PaidUntil");
    profile.rewards = StateFrom<RewardState>(stored, "Rewards");
    profile.services = StateFrom<ServiceState>(stored, "Services");
    profile.fullCopyDue = stored.value("FullCopyDue", false);
    profile.copySent = stored.value("CopySent", false);
    return profile;
}
