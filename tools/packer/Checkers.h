#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// Says what is wrong with a content file, each mistake as "file:line: expected ...". None when it is in order.
using Checker = std::function<std::vector<std::string>(const std::string& file, std::string_view text)>;

// By file ending. Whoever adds a kind of content adds its checker here.
const std::map<std::string, Checker>& Checkers();
