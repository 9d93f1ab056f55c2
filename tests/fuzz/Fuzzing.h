#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "tests/fuzz/Damage.h"

// A reader of outside data, for libFuzzer. It fails by a sanitizer's report, an assertion, an exception that nobody catches, or by hanging.
struct Reader {
    std::vector<std::string> examples;  // good inputs, from which the damaged ones are made; many small ones serve best
    std::function<void(const std::string& input)> read;
    Damage::Form form = Damage::Form::Bytes;
};

// Each program defines them, by name.
extern const std::map<std::string, Reader (*)()> readers;

const std::filesystem::path& ScratchFolder();  // in memory; gone at the end
