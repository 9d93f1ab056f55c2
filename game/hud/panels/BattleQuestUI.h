#pragma once

#include "game/hud/panels/InterfaceModuleBase.h"

class TextMesh;
struct Quest;

// Shows the current quest on the battle screen. It counts the progress itself, so that the player needn't wait for the game server.
class BattleQuestUI : public InterfaceModuleBase {
public:
    Ref<TextMesh> questProgress;
    Ref<SceneObject> sprComplete;
    bool showQuestProgressOnNextString = false;  // the progress gets a line of its own

    void WhenWoken() override;
    void EachFrame() override;

private:
    void Init();
    void OnQuestUpdated();
    void OnStatTableChangeVisibility(bool isShown);

    bool isItitiated = false;  // subscribed to changes of the quest
    bool needToShow = false;   // the battle has a quest
};
