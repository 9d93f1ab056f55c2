#include "engine/platform/SocialKit.h"

#include <cassert>
#include <map>

namespace {
std::map<SocialKit::Network, std::unique_ptr<SocialKit>> kits;

template <class T>
Task<T> Later(T answer = {}) {
    co_await NextFrame;
    co_return answer;
}

Task<SocialKit::Result> NotAvailable() {
    return Later(SocialKit::Result{.error = "the network is not available"});
}
}

SocialKit& SocialKit::Of(Network network) {
    auto& kit = kits[network];
    if (!kit) kit = std::make_unique<SocialKit>();
    return *kit;
}

void SocialKit::Install(Network network, std::unique_ptr<SocialKit> kit) {
    assert(kit);
    kits[network] = std::move(kit);
}

Task<bool> SocialKit::Initialize() {
    return Later(false);
}

Task<std::string> SocialKit::AppLink() {
    return Later<std::string>();
}

Task<SocialKit::Result> SocialKit::LogIn(std::vector<std::string>) {
    return NotAvailable();
}

Task<bool> SocialKit::RefreshAccessToken() {
    return Later(false);
}

Task<bool> SocialKit::RefreshOAuth() {
    return Later(false);
}

Task<std::optional<SocialKit::User>> SocialKit::CurrentUser() {
    return Later<std::optional<User>>();
}

Task<SocialKit::Result> SocialKit::Api(std::string, Arguments) {
    return NotAvailable();
}

Task<SocialKit::Result> SocialKit::Invite(std::string) {
    return NotAvailable();
}

Task<SocialKit::Result> SocialKit::ShareLink(std::string) {
    return NotAvailable();
}

Task<SocialKit::Result> SocialKit::Publish(std::vector<Media>) {
    return NotAvailable();
}
