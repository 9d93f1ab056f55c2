#pragma once

#include <ctime>

namespace Device {
// Seconds on the system's clock, which goes on within a frame and while the device sleeps.
inline double Uptime() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}
}
