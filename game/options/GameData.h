#pragma once

#include <string>

#include "engine/device/Culture.h"
#include "engine/objects/Component.h"
#include "game/options/GameDataClock.h"
#include "game/options/GameDataEditions.h"

class InterfaceCamera;
class JsonPrefs;

// What the whole game knows: its edition, the server's clock, and the options and catalogues that the game server sends. Everything is
// reached as GameData::Something. Each subject declares what is its own in a header such as GameDataBots.h, and reads it from the options.
namespace GameData {
// Lives as long as the program, and gets the data from the game server.
class GameData : public Component {
public:
    std::string playerBundleVersion;  // shown to players if the device knows no package version
    std::string forcedGUID;           // replaces the device's own; only a spare function reads it

    Culture cultureInfo;  // how numbers are shown to the player
    Ref<SceneObject> pushNotifications;
    double currentTimeStamp = 0;  // a stamp of GameDataClock.h

    // Seconds since the start, including pauses and the device's sleep. This isn't Unix time, unlike other times that are called corrected.
    float GetCorrectedTime() const;

    void WhenWoken() override;
    void WhenDestroyed() override;

private:
    void StartInit();  // this and ReceiveServerData are in game/startup/GameDataStartUp.cpp, because they use higher layers
    void OnHangarInit();
    Task<> ReceiveServerData();
    void EachSecond() { GameTimerTick(); }
};
inline Ref<GameData> instance;

// The exchange with the server at the start.
inline bool serverDataReceived = false;
inline bool ServerDataReceived() {
    return serverDataReceived;
}
bool LoadServerOptions(const JsonPrefs& options);  // false if a required section is missing
// UpdateFirst: the game server no longer accepts this version, so the hangar shows nothing but the update.
enum class Answer { Read, UpdateFirst, Unusable };
Answer ReadAnswer(const JsonPrefs& answer);

void Init();  // creates what everything else needs; once
void QuitGame();
const std::string& AuthenticationKey();  // signs requests and answers; from the settings of this installation
std::string GetLocale();

// The interface of the hangar, of the battle or of the loading screen.
Ref<InterfaceCamera> CurSceneGuiCamera();

inline bool isNewYear = false;  // hangars are decorated
std::string GetHangarSceneName(bool isVip);
bool IsHangarScene();
}
