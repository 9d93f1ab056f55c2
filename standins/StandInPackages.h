#pragma once

// Simulates the other apps on a phone. At first there is only the store. Opening a package's page there offers to install it, and installed
// packages are remembered.
namespace StandInPackages {
void Install();
}
