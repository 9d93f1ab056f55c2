#pragma once

#include "engine/input/InputScript.h"

// What a file of input can do in and about battles; content/input/README.md describes the lines.
InputScript::Verbs BattleScriptVerbs();
