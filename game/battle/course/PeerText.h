#pragma once

#include <string>
#include <string_view>

// Makes a text from another player's device fit into a line: at most 40 characters, none of which break it or change its direction.
std::string PeerText(std::string_view text);
