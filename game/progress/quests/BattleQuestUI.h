#pragma once

#include "game/hud/panels/InterfaceModuleBase.h"

class TextMesh;
struct Quest;

// The battle screen's line with the current quest. It counts along, so that the player needn't wait for the game server's word.
class BattleQuestUI : public InterfaceModuleBase {
public:
    Ref<TextMesh> questProgress;
    Ref<SceneObject> sprComplete;
    bool showQuestProgressOnNextString = false;

    void WhenWoken() override;
    void EachFrame() override;

private:
    void Init();
    void OnQuestUpdated();
    void OnStatTableChangeVisibility(bool isShown);

    bool isItitiated = false;  // it hears of changes of the quest
    bool needToShow = false;   // the battle has a quest
};
