#pragma once

#include <functional>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

struct HostOptions;

// What plays a phone's services on a computer; README.md tells how.
namespace StandIns {
using Json = nlohmann::ordered_json;
using Translate = std::function<std::string(const std::string& key, const std::vector<std::string>& parameters)>;

// Before the game starts. A service whose host the settings don't name stays "not available".
void Install(const HostOptions& options, Translate translate);

// For the stand-ins themselves.
std::string Setting(const std::string& name);  // of the settings' "services"; empty when absent
std::string Text(const std::string& key, const std::vector<std::string>& parameters = {});  // in the player's language
Ref<SceneObject> Open(const std::string& screen);  // a copy of StandIns/<screen> that outlasts scenes; none, and logged, when missing
std::string RandomId();

Json Recall(const std::string& name);                       // an object; empty at first
bool Remember(const std::string& name, const Json& state);  // on the disk when it returns true
}
