#pragma once

#include "game/social/menus/ContextMenu.h"

class ClanContextMenu : public Tanks::ContextMenu {};
