#pragma once

#include <set>
#include <string>

#include "engine/objects/Coroutine.h"
#include "engine/objects/Handler.h"
#include "game/foundation/tools/Json.h"
#include "game/link/profile/ProfileInfo.h"

namespace Http {
class Response;
}

// Loads the profile from the game server, and saves it there.
namespace ProfileInfo {
Task<> Load();  // sets the device's id and the values of a new profile
void LoadDefaults();

std::string DeviceGuidKey();
inline const std::string& AppGuid() {
    return appGUID;
}
void AppGuid(const std::string& value);  // also stores it on the device

// Sends the part of the profile that this device owns. The callback is called once, and receives whether the current values were
// saved. Calls during a save share the next one.
using SaveCallback = Handler<const Http::Response&, bool>;
void SaveToServer(SaveCallback callback = {});
void SaveAndFetch(SaveCallback callback = {});  // also fetches the server's copy, in case an answer that changed the profile was lost
std::string PrepareForSave();
void FetchProfile();                // fetches the server's copy, and tries again until the server answers
Task<> FetchAfter(double seconds);  // the same, but not during a battle

// Ids of awards. The game server keeps sending an award until a save lists it here.
inline std::set<std::string> seenWeeklyAwards;

// These replace the profile with the game server's copy. The envelope contains its "data" and "timestamp", and the "playerId".
bool LoadProfile(const Json& envelope);
bool ApplyLoadedData(const Json* data, long long timestamp);

// Applies the changes that any answer may contain. Missing keys change nothing.
void ApplyProfileChanges(const Json& changes);
inline bool hasChangedSinceSave = false;  // by such an answer, since the last save was sent
void NotifyAboutChanges(bool vehiclesChanged);
}
