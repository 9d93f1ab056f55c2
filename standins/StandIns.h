#pragma once

#include <functional>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

struct HostOptions;

// Simulates a phone's services on a computer; README.md describes how.
namespace StandIns {
using Json = nlohmann::ordered_json;
using Translate = std::function<std::string(const std::string& key, const std::vector<std::string>& parameters)>;

// Call it before the game starts. A service stays "not available" if the settings don't name its host.
void Install(const HostOptions& options, Translate translate);

// For the stand-ins themselves.
std::string Setting(const std::string& name);  // from "services" in the settings; empty if absent
std::string Text(const std::string& key, const std::vector<std::string>& parameters = {});  // in the player's language
Ref<SceneObject> Open(const std::string& screen);  // a copy of StandIns/<screen> that survives scene changes; none, and logged, if missing
std::string RandomId();

Json Recall(const std::string& name);                       // an object; empty at first
bool Remember(const std::string& name, const Json& state);  // it is on disk if this returns true
}
