#pragma once

#include <string>

// The web page that hosts the game. Without one, as on a phone, calls to it do nothing.
namespace WebTools {
std::string GetUrlVars();                     // the part after the "?" in the page's address
void LogToConsole(const std::string& param);  // writes to the game's own log, in debug builds
}
