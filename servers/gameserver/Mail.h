#pragma once
#include <string>

#include "servers/gameserver/Settings.h"

// Leaves a message in the folder `mail` of the data folder, one file each, readable by its owner alone. A machine that sends
// mail takes them from there; on a player's own machine they are simply read.
void SendMail(const Settings& settings, const std::string& to, const std::string& subject, const std::string& text);
