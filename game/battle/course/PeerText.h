#pragma once

#include <string>
#include <string_view>

// A text from another player's device, as it fits into a line: 40 characters at most, and none that break it or turn it round.
std::string PeerText(std::string_view text);
