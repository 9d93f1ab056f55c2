#pragma once
#include "servers/http/HttpMessages.h"

class GameServer;

// Everything below /public/: what a browser asks for.
void ServePage(GameServer& game, HttpRequest request, HttpReply reply);
