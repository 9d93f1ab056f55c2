#include "game/script/RandomHands.h"

#include <algorithm>

#include "engine/device/Log.h"
#include "engine/host/Host.h"
#include "engine/objects/Now.h"
#include "engine/objects/Scenes.h"
#include "engine/widgets/Widgets.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/MessageBox.h"
#include "game/hangar/pages/HangarController.h"
#include "game/hud/panels/StatTable.h"

namespace {
// Keys that are listed twice are pressed twice as often.
constexpr const char* keys[] = {"W", "W", "A", "S", "D", "Q",      "E",          "Up",  "Down",      "Left",  "Right",
                                "1", "2", "3", "4", "X", "Return", "Left Shift", "Tab", "Backspace", "Space", "Space"};
constexpr const char* texts[] = {"Anna",
                                 "a@b.example",
                                 "Жора 戦車",
                                 "{0} {9} %s ^cFF00",
                                 "<b>\"'\\",
                                 "\xF0\x9F\x98\x80 \xFF",
                                 "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW"};

std::string Page() {
    return GUIPager::Instance ? GUIPager::ActivePageName() : "";
}

std::string Whereabouts() {
    return (Page().empty() ? "scene " + Scenes::ActiveName() : "page " + Page()) + (MessageBox::IsShown() ? " with a message" : "");
}

// Until the first hangar, Back and "no" end the game.
bool IsStarting() {
    return HangarController::FirstEnter() && !HangarController::Instance;
}

bool IsWayOut(const std::string& path) {
    if (IsStarting()) return path.ends_with("/btnYes");
    constexpr const char* names[] = {"/btnLeave", "/btnBack", "/btnClose", "/btnOk", "/btnNo", "/btnCancel", "/btnResultsOk"};
    return std::ranges::any_of(names, [&](const char* name) { return path.ends_with(name); });
}

bool IsHome() {
    return HangarController::IsReady() && !BravikSplashScreen::IsShowed() && Whereabouts() == "page MainMenu" &&
           Widgets::FindItem("btnToBattle");
}
}

std::string RandomHands::Roam(double seconds) {
    if (!began) began = Now::realTime;
    if (Now::realTime < *began + seconds) {
        constexpr double atOnce = 0, slowly = 0.3;  // a second tap may come before the first one's answer
        if (TakeTurn(Below(4) == 0 ? atOnce : slowly)) DoAnything();
        return "it still roams";
    }
    hands.Play(Now::realTime);
    if (!hands.Done()) return "it still roams";
    began.reset();
    return "";
}

// Tries Back and the buttons that lead back first, as anybody would, and later whatever else there is.
std::string RandomHands::GoHome() {
    constexpr double pause = 0.7, patience = 20;
    if (!began) began = Now::realTime;
    if (TakeTurn(pause)) {
        if (IsHome() && hands.Done()) {
            began.reset();
            return "";
        }
        if (StatTable::State() == StatTable::TableState::ExitWaiting) return "he is leaving the battle";  // a tap might cancel that
        if (IsStarting())
            TapItem(Items::WaysOut);
        else if (Now::realTime > *began + patience && Below(2) == 0)
            Below(10) == 0 ? Do("type Anna") : void(TapItem(Items::Any));  // a page may want a name
        else if (!TapItem(Items::WaysOut) && !BravikSplashScreen::IsShowed())
            Do("press Escape");
    }
    return "there is no way out of the " + whereabouts;
}

bool RandomHands::TakeTurn(double pause) {
    hands.Play(Now::realTime);
    if (std::exchange(whereabouts, Whereabouts()) != Whereabouts()) Log::Info("The hands are at the " + whereabouts);
    if (Now::realTime < nextAction) return false;
    nextAction = Now::realTime + pause;
    return true;
}

void RandomHands::Do(const std::string& action, const std::string& remark) {
    Log::Info("The hands: " + action + (remark.empty() ? "" : " # " + remark));
    hands.Append(std::to_string(Now::realTime) + " " + action);
}

void RandomHands::DoAnything() {
    const int chance = Below(100);
    if (chance < 55 && TapItem(Items::Any)) return;
    if (chance < 59) return Do("press Escape");
    if (chance < 63) return Do(Format("type {0}", std::string(texts[Below(std::size(texts))])));
    if (chance < 80) return Do(Format("hold \"{0}\" {1}", std::string(keys[Below(std::size(keys))]), Below(3)));
    if (Page() == "QuitGame") return;  // a finger might hit "yes"
    Do(chance < 90 ? "tap " + AnyPlace() : Format("drag {0} to {1} hold {2}", AnyPlace(), AnyPlace(), Below(2)));
}

bool RandomHands::TapItem(Items among) {
    auto items = Widgets::TouchableItems();
    std::erase_if(items, [&](const auto& item) {
        return among == Items::WaysOut ? !IsWayOut(item.first) : Page() == "QuitGame" && item.first.ends_with("/btnYes");
    });
    if (items.empty()) return false;

    // Taps the least tapped of three random items. Ways out count as well known, otherwise no page and no battle would last.
    const auto familiarity = [&](const auto& item) { return taps[item->first] + (IsWayOut(item->first) ? 1000 : 0); };
    const auto any = [&] { return std::next(items.begin(), Below(int(items.size()))); };
    const auto chosen = std::ranges::min({any(), any(), any()}, {}, familiarity);
    ++taps[chosen->first];
    const Vec2 place = Widgets::FromScreen(chosen->second);
    Do(Format("tap {0} {1}", int(place.x), int(place.y)), chosen->first);
    return true;
}

std::string RandomHands::AnyPlace() {
    const int x = Below(1920);
    return Format("{0} {1}", x, Below(1080));
}

int RandomHands::Below(int limit) {
    if (!random) random.emplace(Host::Options().seed.value_or(std::random_device()()));
    return int((*random)() % unsigned(limit));
}
