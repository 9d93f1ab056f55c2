#pragma once

#include "engine/input/InputScript.h"

// What an input file can do in battles and about them. content/input/README.md describes its lines.
InputScript::Verbs BattleScriptVerbs();
