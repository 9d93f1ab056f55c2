#pragma once

#include "engine/platform/HostPage.h"
#include "standins/StandInAccount.h"

// A social network's page around the game. It logs its user in, tells whose page it is, and then plays the page's script.
// While the network is away it says nothing at all.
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
