#pragma once

#include <string>
#include <vector>

#include "game/link/requests/HttpManager.h"

namespace Http {
// Tells the server the first of a battle's events, as many as it takes at once. Gives their number.
size_t SendEventBatch(int battleId, const std::vector<std::string>& events, Manager::WWWResultCallback answered,
                      Manager::WWWResultCallback failed);
}
