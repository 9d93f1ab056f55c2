#pragma once

#include <string>
#include <vector>

#include "game/link/requests/HttpManager.h"

namespace Http {
// Sends the oldest of a battle's events to the server, as many as it accepts at once. Returns their number.
size_t SendEventBatch(int battleId, const std::vector<std::string>& events, Manager::WWWResultCallback answered,
                      Manager::WWWResultCallback failed);
}
