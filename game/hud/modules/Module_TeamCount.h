#pragma once

#include "engine/sprites/TextMesh.h"
#include "game/hud/panels/InterfaceModuleBase.h"

// The scores of both teams, shown in team battles.
class Module_TeamCount : public InterfaceModuleBase {
public:
    std::vector<Ref<TextMesh>> ourTeamCountLabels, enemyTeamCountLabels;
    bool hideIfStatTableAppears = false;

    void BeforeFirstFrame() override;

private:
    void OnMainTankAppeared();
    void OnStatTableChangeVisibility(bool isShown);
    void Refresh();
};
