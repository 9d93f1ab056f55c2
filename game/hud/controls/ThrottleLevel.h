#pragma once

#include "engine/objects/Component.h"

// Stand-in: the slider that sets the speed of what flies. So far the screen only finds it, and shows or hides it.
class ThrottleLevel : public Component {};
