#pragma once

#include "engine/input/InputScript.h"

// The lines of a file of input that need to know the game: content/input/README.md.
InputScript::Verbs GameScriptVerbs();
