#pragma once

#include "engine/input/InputScript.h"

// The verbs of all scripts, and some for designers, which players never get.
InputScript::Verbs DesignerVerbs();
