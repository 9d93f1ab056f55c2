#pragma once

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

// A mistake that an author made in a line of a model or material.
struct LineMistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

std::optional<float> ReadNumber(std::string_view word);  // none if it isn't a number or is 100,000 or more: no model is that large

// Calls `read` for every line that has more than a comment. If it throws a LineMistake, this is logged with file and line, and reading goes
// on. A comment begins with "# "; in a colour, a digit follows the '#'.
void ForEachLine(std::string_view text, const std::string& file, const std::function<void(std::string line)>& read);
