#pragma once

#include <string>
#include <string_view>

// For addresses, and pieces of them, that come from outside.
namespace WebAddress {
bool IsOnWeb(std::string_view address);          // over http or https, so it isn't a file on this device
std::string PathSegment(std::string_view text);  // encodes any text as a single step of a path
}
