#pragma once
#include <stdexcept>
#include <string>

// The error codes that the game knows as Http::Error.
enum class ErrorCode {
    BadRequest = 1000,
    BadNickname = 1001,
    ServerError = 1002,
    BadChatMessage = 1003,  // also for too many messages, or mails
    BadFeedback = 1004,
    NotEnoughMoney = 3000,
    PriceRaised = 3001,
    PlayerBanned = 4000,
    UnknownToken = 4001,  // the game quits, and gets another token at its next start
    NotInClan = 4002,
    TermsNotAccepted = 4003,
    BadClanName = 5000,
    BadClanSlogan = 5001,
    LevelTooLowToFound = 5002,
    LevelTooLowToJoin = 5003,
    ClanIsFull = 5004,
    ClanNameTaken = 5005,
    CommanderStays = 5006,
    AlreadyInClan = 5007,
    NotCommander = 5008,
    NotAMember = 5009,
};

// Thrown when a request can't be carried out. The reason goes to the server's own log, the code to the player.
struct Refusal : std::runtime_error {
    Refusal(ErrorCode code, const std::string& reason) : std::runtime_error(reason), code(code) {}
    ErrorCode code;
};
