#pragma once

#include "engine/input/InputScript.h"

// The verbs of input files that need to know the game; see content/input/README.md.
InputScript::Verbs GameScriptVerbs();
