#pragma once

#include "engine/platform/HostPage.h"

// A social network's page around the game. It tells whose it is; what the game calls goes to the collector.
class StandInPage : public HostPage {
public:
    explicit StandInPage(std::string network) : network(std::move(network)) {}  // vk, ok, mail or fb

    std::string Address() const override;
    void Call(const std::string& function, const std::vector<std::string>& arguments) override;

protected:
    void WhenListening(const std::string& message) override;

private:
    const std::string network;
};
