#pragma once
#include "servers/http/HttpMessages.h"

class GameServer;

// Answers browsers: everything below /public/.
void ServePage(GameServer& game, HttpRequest request, HttpReply reply);
