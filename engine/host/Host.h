#pragma once

#include "engine/host/HostOptions.h"
#include "engine/input/InputScript.h"
#include "engine/objects/Handler.h"

#include <functional>
#include <string>

// The program around a game: options, window, clock, and the order of a frame.
//     int main(int argc, char** argv) { return Host::Run(argc, argv, {.title = "Tanks", .start = OpenFirstScene}); }
namespace Host {
struct Game {
    std::string title;
    std::function<void()> start;         // makes the first scene
    std::string content;                 // its folder among the packed content beside the program; empty when it has none
    InputScript::Verbs scriptVerbs;      // the lines that files of input have in this game only
    std::function<void()> checkContent;  // logs mistakes in content that only this game can read
};
int Run(int argc, char** argv, const Game& game);  // the program's exit status

const HostOptions& Options();

void Quit();        // after this frame; all components are told
void CancelQuit();  // by one of those who were told

// Ends the program with status 1, and tells the player in a box of the system: for when the game's own can't be shown.
void Fail(const std::string& message);

// Comes between a frame's input and its hooks. Also ten times a second while the program is paused.
extern Event<> NetworkStage;
}
