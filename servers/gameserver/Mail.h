#pragma once
#include <string>

#include "servers/gameserver/Settings.h"

// Writes a message to a file of its own in the data folder's `mail`, readable only by its owner. A machine that sends mail takes the files
// from there; on a player's own machine they are simply read.
void LeaveMail(const Settings& settings, const std::string& to, const std::string& subject, const std::string& text);
