#include "game/script/GameScriptVerbs.h"

#include <cstdlib>
#include <sstream>

#include "game/battle/course/BattleController.h"
#include "game/gui/pages/GUIPager.h"
#include "game/hud/voice/VoiceManager.h"
#include "game/script/BattleScriptVerbs.h"
#include "game/script/RandomHands.h"
#include "game/script/ServiceScriptVerbs.h"
#include "game/script/StateReport.h"
#include "game/vehicles/base/VehicleController.h"

// Each of these functions returns the reason why its line can't be done yet, or an empty text once it is done.
using Words = const std::vector<std::string>&;

// From now on, the named pages don't open by themselves.
static std::string Mute(Words words) {
    std::istringstream pages(words[0]);  // in quotes several names are one word
    for (std::string page; pages >> page;) GUIPager::mutedPages.insert(page);
    return {};
}

static std::string PageIsOpen(Words words) {
    const std::string open = GUIPager::Instance ? GUIPager::ActivePageName() : "";
    return open == words[0] ? "" : "the open page is '" + open + "', not " + words[0];
}

static std::string IsDriving(Words) {
    constexpr float walkingPace = 1.5f;  // metres a second
    const auto vehicle = BattleController::MyVehicle();
    return vehicle && vehicle->ForwardSpeed() > walkingPace ? "" : "the player's vehicle doesn't drive forward";
}

static std::string IsReloading(Words) {
    const auto vehicle = BattleController::MyVehicle();
    return vehicle && vehicle->WeaponReloadingProgress() < 1 ? "" : "the player's gun doesn't reload";
}

static std::string IsLoaded(Words words) {
    return BattleController::MyVehicle() && !IsReloading(words).empty() ? "" : "the player's gun isn't loaded";
}

static std::string VoiceSays(Words words) {
    if (words[0] == "on") return VoiceManager::instance ? "" : "there is no voice";
    if (words[0] == "off") return VoiceManager::instance ? "there is a voice" : "";
    const auto key = FromString<VoiceEventKey>(words[0]);
    return key && VoiceManager::IsSaying(*key) ? "" : "the voice doesn't say " + words[0];
}

static std::string Report(Words words) {
    SceneObject::Create("StateReport")->Add<StateReport>()->Begin(/*file=*/words[0]);
    return {};
}

InputScript::Verbs GameScriptVerbs() {
    const auto hands = std::make_shared<RandomHands>();
    InputScript::Verbs verbs = {
        // name, how many words follow it, and what it does
        {"mute", {1, Mute}},
        {"report", {1, Report}},
        {"roam", {1, [hands](Words words) { return hands->Roam(/*seconds=*/std::atof(words[0].c_str())); }}},
        {"go", {1, [hands](Words words) { return words[0] == "home" ? hands->GoHome() : "expected 'go home'"; }}},
        {"expect page", {1, PageIsOpen}},
        {"expect voice", {1, VoiceSays}},
        {"expect driving", {0, IsDriving}},
        {"expect loaded", {0, IsLoaded}},
        {"expect reloading", {0, IsReloading}},
    };
    verbs.merge(BattleScriptVerbs());
    verbs.merge(ServiceScriptVerbs());
    return verbs;
}
