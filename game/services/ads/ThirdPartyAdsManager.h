#pragma once

#include <string>

#include "game/foundation/options/Json.h"

// Shows advertisements. There is no network to show any yet; what the bank says about days without them is kept.
namespace ThirdPartyAdsManager {
void SetupService(const std::string& name, const Json& settings);
}
