#pragma once

#include "engine/input/InputScript.h"

// The verbs of input files that use the outside services, from any page of the hangar; see content/input/README.md.
InputScript::Verbs ServiceScriptVerbs();
