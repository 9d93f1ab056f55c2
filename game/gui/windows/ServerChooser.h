#pragma once

#include "engine/objects/Component.h"
#include "game/link/requests/HttpServer.h"

class Factory;
class SlicedSprite;
struct IAligner;

namespace Bravik::Loading {
// Decides which region's game server to play on: the only one, the one that was chosen before, or the player's choice from a list that
// shows how quickly each region answers. Sits in the loading scene, and does nothing once a game server has answered.
class ServerChooser : public Component {
public:
    static constexpr const char* PREFS_KEY = "CurrentServer";
    static inline std::optional<Http::Server> CurrentServer;  // spare: requests go to Http::Manager::CurrentServer
    static void ClearChoose();                                // the next start asks again

    Ref<SceneObject> wrapper;  // the window
    Ref<SlicedSprite> bg, headerBg;
    Ref<IAligner> aligner;
    Ref<Factory> factory;

    void ServerChoosed(const Http::Server& server);
    void OnServerPingReceived();

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    Task<> Choose();
    void AskPlayer(const std::vector<Http::Server>& servers);
    void UpdateWindow();
    void AfterWebPlatformDefined() { isWebPlatformDefined = true; }

    bool isWebPlatformDefined = false;  // the social networks have logged the player in or given up; each request contains that login
};
}
