#pragma once

#include "engine/input/InputScript.h"

// Script commands that use the outside services from any page of the hangar; content/input/README.md describes them.
InputScript::Verbs ServiceScriptVerbs();
