#pragma once

#include <set>
#include <string>

#include "engine/objects/Coroutine.h"
#include "engine/objects/Handler.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/options/Json.h"

namespace Http {
class Response;
}

// The profile's way from and to the game server.
namespace ProfileInfo {
Task<> Load();  // the device's id and the values of a fresh profile
void LoadDefaults();

std::string DeviceGuidKey();
inline const std::string& AppGuid() {
    return appGUID;
}
void AppGuid(const std::string& value);  // kept on the device

// Sends what this device owns of the profile. The callback hears once whether the save that holds this moment's values
// succeeded; calls during a save share the next one.
using SaveCallback = Handler<const Http::Response&, bool>;
void SaveToServer(SaveCallback callback = {});
void SaveAndFetch(SaveCallback callback = {});  // also fetches the server's copy: for when an answer that changed the profile may be lost
std::string PrepareForSave();

// By their ids: the game server tells of an award until a save has named it here.
inline std::set<std::string> seenWeeklyAwards;

// Take over the game server's copy of the profile. The envelope holds its "data", its "timestamp" and the "playerId".
bool LoadProfile(const Json& envelope);
bool ApplyLoadedData(const Json* data, long long timestamp);

// What any answer may bring; only the keys that are present change anything.
void ApplyProfileChanges(const Json& changes);
inline bool hasChangedSinceSave = false;  // by such an answer, since the last save left
void NotifyAboutChanges(bool vehiclesChanged);
}
