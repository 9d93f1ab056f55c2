#pragma once

#include "engine/input/InputScript.h"

// Lines for scripts that reach the outside services from any page of the hangar; content/input/README.md describes them.
InputScript::Verbs ServiceScriptVerbs();
