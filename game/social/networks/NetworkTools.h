#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "engine/objects/Handler.h"
#include "engine/platform/SocialKit.h"
#include "game/options/JsonPrefs.h"

namespace GAEvent {
enum class Action;
}

// What every network's service needs. A network may be down, slow or answer nonsense; nothing here waits for ever or throws.
namespace NetworkTools {
inline constexpr double patience = 15;  // seconds for an answer in which the player has no part

// None when the task takes longer.
template <class T>
Task<std::optional<T>> InTime(Task<T> task, double seconds = patience) {
    co_await Until{[task, end = Now::realTime + seconds] { return !task.Running() || Now::realTime >= end; }};
    if (task.Running()) co_return std::nullopt;
    co_return task.Result();
}
Task<SocialKit::Result> Ask(SocialKit& kit, std::string method, SocialKit::Arguments arguments = {});  // silence is an error

// Text that is no JSON reads as nothing. It isn't logged, as it may hold a proof of login.
Json Parse(const std::string& text);
inline JsonPrefs Read(const std::string& text) {
    return JsonPrefs(Parse(text));
}
std::vector<std::string> Texts(const Json& list, const std::string& key = {});  // of its elements, or of this key in each; no empty ones
std::string Joined(const std::vector<std::string>& texts);                      // with commas
void KeepOutOfLog(const std::string& secret);

std::string Address(const std::string& name);       // of a network's site or API, from the installation's settings
JsonPrefs SettingsAsset(const std::string& name);   // JSON among the resources; reads as nothing when it is missing
std::string GameGroup(const std::string& network);  // the id of the game's group in "fb", "vk" or "ok"; empty when there is none

bool HasJoined();     // the profile knows that the player is in the game's group
void ReportJoined();  // to the game server, unless the profile knows it

// Asks for the fuel that an invitation earns; `granted` follows when the game server has given it.
void ClaimFuelForInvite(GAEvent::Action how, Handler<> granted);

// A picture's file as Base64, made beside the main thread.
enum class PictureFormat { Png, Jpeg };
Task<std::string> Encode(Image picture, PictureFormat format);
}
