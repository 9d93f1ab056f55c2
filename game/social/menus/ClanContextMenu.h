#pragma once

#include "game/social/menus/ContextMenu.h"

// The menu beside a clan.
class ClanContextMenu : public Tanks::ContextMenu {};
