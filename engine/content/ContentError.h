#pragma once

#include <stdexcept>

// Damaged or unreadable content. The message names the file. The caller logs it, and the game goes on.
struct ContentError : std::runtime_error {
    using std::runtime_error::runtime_error;
};
