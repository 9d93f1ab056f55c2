#pragma once

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

// What an author wrote wrong in a line of a model or material.
struct LineMistake : std::runtime_error {
    using std::runtime_error::runtime_error;
};

std::optional<float> ReadNumber(std::string_view word);  // none for what is no number, or 100,000 and more: no model reaches that far

// Calls `read` for every line that has more than a comment. A LineMistake that it throws is logged with file and line, and
// the next line follows. A comment begins with "# "; a colour has its digits right behind the '#'.
void ForEachLine(std::string_view text, const std::string& file, const std::function<void(std::string line)>& read);
