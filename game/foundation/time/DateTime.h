#pragma once

#include <chrono>

// A moment of universal time.
using DateTime = std::chrono::sys_time<std::chrono::milliseconds>;
