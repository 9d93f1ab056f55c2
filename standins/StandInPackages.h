#pragma once

// Plays the other applications of a phone. At first there is only the store's; a page that is opened in it offers to install
// its package, and what was installed is remembered.
namespace StandInPackages {
void Install();
}
