#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "tests/fuzz/Damage.h"

// Reads outside data for libFuzzer. It fails with a sanitizer's report, a failed assertion or an uncaught exception, or if it hangs.
struct Reader {
    std::vector<std::string> examples;  // good inputs, from which the damaged ones are made; many small ones serve best
    std::function<void(const std::string& input)> read;
    Damage::Form form = Damage::Form::Bytes;
};

// Each program defines them, by name.
extern const std::map<std::string, Reader (*)()> readers;

const std::filesystem::path& ScratchFolder();  // in memory; gone at the end
