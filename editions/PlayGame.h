#pragma once

#include "engine/input/InputScript.h"

// The whole program: engine, game and stand-ins put together. `verbs` are those that a file of input may use.
int PlayGame(int argc, char** argv, InputScript::Verbs verbs);
