#pragma once

#include "engine/input/InputScript.h"

// Runs the whole program: engine, game and stand-ins together. `verbs` are the commands that an input file may use. The
// edition's program and tools/drive have different ones.
int PlayGame(int argc, char** argv, InputScript::Verbs verbs);
