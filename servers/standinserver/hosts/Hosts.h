#pragma once
#include <string>

class StandInServer;

void AddStore(StandInServer& server);        // /store/products, /store/buy, /verify/receipt
void AddLogins(StandInServer& server);       // /login, /verify/login
void AddPushService(StandInServer& server);  // /push/register, /json/1.3/...
void AddBundles(StandInServer& server);      // /bundles/PLATFORM/NAME
void AddNetworks(StandInServer& server);     // /NETWORK/method/, /NETWORK/upload, /site/
void AddPortraits(StandInServer& server);    // /pictures/
void AddCollectors(StandInServer& server);   // /collect, /attribution/conversion

inline void AddHosts(StandInServer& server) {
    AddStore(server);
    AddLogins(server);
    AddPushService(server);
    AddBundles(server);
    AddNetworks(server);
    AddPortraits(server);
    AddCollectors(server);
}

// The token or signature that a network gives its user. /verify/login accepts nothing else. Networks are named like the game server's
// fields: facebook, vkontakte, odnoklassniki, mailru.
std::string ProofOfLogin(const StandInServer& server, const std::string& network, const std::string& userId);
bool IsProofOfLogin(const StandInServer& server, const std::string& network, const std::string& userId, const std::string& proof);
