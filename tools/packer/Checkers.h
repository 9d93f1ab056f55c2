#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// What the packer has to say against a content file: "expected ..." with the line it speaks of.
struct Mistake {
    int line = 0;
    std::string text;
};

// A checker for each file ending that has one. Whoever adds a kind of content file adds its checker here.
using Checker = std::function<std::vector<Mistake>(std::string_view text)>;
const std::map<std::string, Checker>& Checkers();
