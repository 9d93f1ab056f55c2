#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "engine/objects/Handler.h"
#include "engine/platform/SocialKit.h"
#include "game/link/requests/JsonPrefs.h"

namespace GAEvent {
enum class Action;
}

// Tools for all networks' services. A network may be down, slow or answer nonsense; nothing here waits forever or throws.
namespace NetworkTools {
inline constexpr double patience = 15;  // seconds to wait for an answer that doesn't depend on the player

// Waits for the result of a task, and returns none if it takes longer.
template <class T>
Task<std::optional<T>> InTime(Task<T> task, double seconds = patience) {
    co_await Until{[task, end = Now::realTime + seconds] { return !task.Running() || Now::realTime >= end; }};
    if (task.Running()) co_return std::nullopt;
    co_return task.Result();
}
Task<SocialKit::Result> Ask(SocialKit& kit, std::string method, SocialKit::Arguments arguments = {});  // no answer in time is an error

// Invalid JSON reads as null. It isn't logged, because it may contain credentials.
Json Parse(const std::string& text);
inline JsonPrefs Read(const std::string& text) {
    return JsonPrefs(Parse(text));
}
// The elements of a list as texts or, with a key, the texts that they have under it. Empty ones are skipped.
std::vector<std::string> Texts(const Json& list, const std::string& key = {});
std::string Joined(const std::vector<std::string>& texts);  // separated by commas
void KeepOutOfLog(const std::string& secret);

std::string Address(const std::string& name);       // of a network's site or API, from the installation's settings
JsonPrefs SettingsAsset(const std::string& name);   // a JSON resource; reads as empty if it is missing
std::string GameGroup(const std::string& network);  // the id of the game's group in "fb", "vk" or "ok"; empty if there is none

bool HasJoined();     // the profile knows that the player is in the game's group
void ReportJoined();  // to the game server, unless the profile already knows it

// Claims the fuel that an invitation earns. `granted` is called once the game server has given it.
void ClaimFuelForInvite(GAEvent::Action how, Handler<> granted);

// The picture's file as Base64, encoded on another thread.
enum class PictureFormat { Png, Jpeg };
Task<std::string> Encode(Image picture, PictureFormat format);
}
