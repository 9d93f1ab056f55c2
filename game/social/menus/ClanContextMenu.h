#pragma once

#include "game/social/menus/ContextMenu.h"

// A clan's menu in the leaderboards. It adds nothing to its base class: its template has the rows.
class ClanContextMenu : public Tanks::ContextMenu {};
