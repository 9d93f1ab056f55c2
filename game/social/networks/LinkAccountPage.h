#pragma once

#include "game/gui/pages/GUIPager.h"

// Stand-in: the page where a player links his profile to a network is only opened by its name.
struct LinkAccountPage {
    static void OpenPageStatic() {
        if (GUIPager::Instance) GUIPager::SetActivePage("LinkAccountPage", false);
    }
};
