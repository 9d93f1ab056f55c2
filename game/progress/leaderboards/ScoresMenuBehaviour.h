#pragma once

#include "game/gui/pages/MenuBehaviour.h"

// The menu of a leaderboard's rows. It stays between the upper and lower edge of their list.
class ScoresMenuBehaviour : public MenuBehaviour {
public:
    Ref<LayoutBox> scoresScrollAreaUILayout;

    void SetContextMenuPosition(const Ref<ClickableItem>& clickedItem, const Ref<LayoutBox>& itsLayout) override;
    void WhenDisabled() override;
};
