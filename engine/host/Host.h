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
    std::string content;                 // its folder in the packed content beside the program; empty if it has none
    InputScript::Verbs scriptVerbs;      // commands that input files have in this game only
    std::function<void()> checkContent;  // logs mistakes in content that only this game can read
};
int Run(int argc, char** argv, const Game& game);  // returns the program's exit status

const HostOptions& Options();

void Quit();        // after this frame, unless a component cancels it in WhenQuitting
void CancelQuit();  // called in WhenQuitting

// Shows the player a message box of the operating system, because the game can't show its own, and ends the program with status 1.
void Fail(const std::string& message);

// Raised between the input and the hooks of each frame that is shown, and ten times a second while the program is paused.
extern Event<> NetworkStage;
}
