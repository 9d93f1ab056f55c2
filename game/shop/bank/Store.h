#pragma once

#include "engine/data/Enum.h"

// Where players pay with real money.
ENUM(Store, GooglePlay, MacAppStore, AppleAppStore, WindowsStore, AmazonApps)
