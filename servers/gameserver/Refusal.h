#pragma once
#include <stdexcept>
#include <string>

#include "rules/HttpError.h"

// Thrown when a request can't be carried out. The reason goes to the server's own log, the code to the player.
struct Refusal : std::runtime_error {
    Refusal(Http::Error code, const std::string& reason) : std::runtime_error(reason), code(code) {}
    explicit Refusal(const std::string& reason) : Refusal(Http::Error::InternalInvalidParameters, reason) {}
    Http::Error code;
};
