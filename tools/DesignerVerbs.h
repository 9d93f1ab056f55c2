#pragma once

#include "engine/input/InputScript.h"

// All verbs and a designer's own. No player gets them.
InputScript::Verbs DesignerVerbs();
