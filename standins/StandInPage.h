#pragma once

#include "engine/platform/HostPage.h"
#include "standins/StandInAccount.h"

// The page of a social network that hosts the game. It logs the user in, tells the game which network it belongs to, and then simulates the
// page's script. While the network is unreachable, it sends nothing at all.
class StandInPage : public HostPage {
public:
    explicit StandInPage(std::string network);  // vk, ok, mail or fb

    std::string Address() const override;
    void Call(const std::string& function, const std::vector<std::string>& arguments) override;

protected:
    void WhenListening(const std::string& message) override;

private:
    using Json = StandIns::Json;

    Task<> Open();
    Json Parameters() const;
    Task<> Play(std::string function, std::vector<std::string> arguments);
    Task<Json> Api(std::string method, Json parameters = {});
    Task<> Invite();
    Task<> MailDialog(std::string function, Json parameters, std::string callbackId);
    void Answer(const std::string& callbackId, const Json& answer);

    const std::string network;
    StandInAccount account;
};
