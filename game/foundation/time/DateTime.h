#pragma once

#include <chrono>

// A time in UTC.
using DateTime = std::chrono::sys_time<std::chrono::milliseconds>;
