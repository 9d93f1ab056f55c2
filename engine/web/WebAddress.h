#pragma once

#include <string>
#include <string_view>

// For addresses, and pieces of them, that come from outside.
namespace WebAddress {
bool IsOnWeb(std::string_view address);          // over http or https: no file of this device
std::string PathSegment(std::string_view text);  // whatever the text holds, it stays one step of a path
}
