#pragma once

#include <string>

#include "engine/objects/Handler.h"

namespace Http {
class Response;
}

// Shows a message box with the result of something that the player asked an outside service for.
void TellPlayer(const std::string& textKey);

// Shows a message box that says why the game server has refused a request.
void TellFailure(const Http::Response& response, const Handler<>& closed = {});
