#pragma once

#include "engine/base/Enum.h"

// Where players pay with real money.
ENUM(Store, GooglePlay, MacAppStore, AppleAppStore, WindowsStore, AmazonApps)
