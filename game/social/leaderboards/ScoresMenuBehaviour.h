#pragma once

#include "game/social/menus/MenuBehaviour.h"

// The context menu of leaderboard rows. It stays between the upper and lower edges of the list.
class ScoresMenuBehaviour : public MenuBehaviour {
public:
    Ref<LayoutBox> scoresScrollAreaUILayout;

    void SetContextMenuPosition(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout) override;
    void WhenDisabled() override;
};
