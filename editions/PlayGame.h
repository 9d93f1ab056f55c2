#pragma once

#include "engine/input/InputScript.h"

// Runs the whole program: engine, game and stand-ins together. `verbs` are the commands that an input file may use.
int PlayGame(int argc, char** argv, InputScript::Verbs verbs);
