#pragma once
#include <stdexcept>
#include <string>

// The error codes that the game knows. Those that make it quit (4001, and the key "banned") are never sent.
enum class ErrorCode {
    BadRequest = 1000,
    BadNickname = 1001,
    ServerError = 1002,
    NotEnoughMoney = 3000,
};

// Thrown by whatever finds that a request can't be carried out. The reason goes to the server's own log, the code to the player.
struct Refusal : std::runtime_error {
    Refusal(ErrorCode code, const std::string& reason) : std::runtime_error(reason), code(code) {}
    ErrorCode code;
};
