#pragma once

#include <string>

#include "engine/device/Culture.h"
#include "engine/objects/Component.h"
#include "game/options/GameDataCatalogues.h"
#include "game/options/GameDataClock.h"
#include "game/options/GameDataEditions.h"
#include "game/options/GameDataModes.h"
#include "game/options/GameDataOptions.h"
#include "game/options/GameDataSales.h"

class InterfaceCamera;

// What the whole game knows: its edition, the server's clock, options and catalogues. Everything is reached as
// GameData::Something. The component lives as long as the program and gets the data from the game server.
class GameData : public Component,
                 public GameDataEditions,
                 public GameDataClock,
                 public GameDataModes,
                 public GameDataOptions,
                 public GameDataCatalogues,
                 public GameDataSales {
public:
    static inline Ref<GameData> instance;

    std::string playerBundleVersion;  // used if no package has a version
    std::string forcedGUID;           // replaces the device's own; only a spare function reads it

    Culture cultureInfo;  // how numbers are shown to the player
    Ref<SceneObject> pushNotifications;
    double currentTimeStamp = 0;  // a stamp of GameDataClock

    // The exchange with the server at the start.
    static bool ServerDataReceived() { return serverDataReceived; }
    static void CriticalError(const std::string& text);       // shows the player the cause; the game can't go on
    static bool LoadServerOptions(const JsonPrefs& options);  // false if a required section is missing

    static void Init();  // creates what everything else needs; once
    static void QuitGame();
    static const std::string& AuthenticationKey();  // signs requests and answers; from the settings of this installation
    static std::string GetLocale();
    // Seconds since the start, including pauses and the device's sleep. This isn't Unix time, unlike other times that are called corrected.
    float GetCorrectedTime() const;

    // The interface of the hangar, of the battle or of the loading screen.
    static Ref<InterfaceCamera> CurSceneGuiCamera();

    static std::string GetHangarSceneName(bool isVip);
    static std::string HangarSceneName();
    static bool IsHangarScene();

    void WhenWoken() override;
    void WhenDestroyed() override;

    // Spare: nothing calls these.
    static Json CollectSystemInfo();
    static std::string GetForcedGUID();
    static bool DeviceHasHyroscope();
    static bool isAndroidGingerBread();
    static Ref<InterfaceCamera> CurSceneSprite2dGuiCamera() { return CurSceneGuiCamera(); }

protected:
    enum class Answer { Read, UpdateFirst, Unusable };
    static Answer ReadAnswer(const JsonPrefs& answer);  // in the exchange at the start

private:
    void StartInit();
    void OnHangarInit();
    Task<> ReceiveServerData();
    void EachSecond() { GameTimerTick(); }

    static inline bool serverDataReceived = false;
};
