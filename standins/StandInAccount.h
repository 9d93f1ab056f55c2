#pragma once

#include <string>
#include <vector>

#include "engine/objects/Coroutine.h"
#include "engine/platform/SocialKit.h"
#include "standins/StandIns.h"

// The device's user in one network of the stand-in server: the login, which is kept in the data folder, the network's API, and the dialogs
// that ask the user first. StandInKit, StandInBridge and StandInPage offer it to the game through each network's own interface.
class StandInAccount {
public:
    using Result = SocialKit::Result;
    using Arguments = SocialKit::Arguments;

    static constexpr const char* appId = "1000";

    explicit StandInAccount(std::string network);  // facebook, vkontakte, odnoklassniki or mailru

    const std::optional<SocialKit::Token>& Token() const { return token; }
    Task<Result> LogIn(std::vector<std::string> permissions);  // asks the user
    Task<Result> LogInSilently(std::vector<std::string> permissions);
    void LogOut();

    Task<Result> Call(std::string method, Arguments arguments = {});
    Task<Result> Invite(std::string message);
    Task<Result> Post(std::string text, Arguments details = {});
    Task<Result> Confirm(std::string questionKey, std::string subject = {});  // succeeds if the user agrees

private:
    static Task<Result> Send(std::string path, Arguments arguments);
    Task<Result> CallIfAgreed(std::string questionKey, std::string subject, std::string method, Arguments arguments);
    void Save() const;

    const std::string network;
    std::optional<SocialKit::Token> token;
};
