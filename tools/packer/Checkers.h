#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// Returns the mistakes in a content file, each as "file:line: expected ...".
using Checker = std::function<std::vector<std::string>(const std::string& file, std::string_view text)>;

// By file extension. Every new kind of content needs its checker here.
const std::map<std::string, Checker>& Checkers();
