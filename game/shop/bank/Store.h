#pragma once

#include "engine/data/Enum.h"

ENUM(Store, GooglePlay, MacAppStore, AppleAppStore, WindowsStore, AmazonApps)
