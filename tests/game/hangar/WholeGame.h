#pragma once

#include "engine/content/Resources.h"
#include "engine/device/Device.h"
#include "engine/input/InputMap.h"
#include "engine/objects/Scenes.h"
#include "engine/platform/Push.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/gui/pages/GUIPager.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/hangar/pages/HangarController.h"
#include "game/startup/Loading.h"
#include "harness/GameServerProgram.h"
#include "harness/GameSession.h"
#include "harness/ReadyStore.h"
#include "harness/TemporaryFolder.h"
#include "tests/game/link/TestServer.h"

// For tests: the game from its first scene on.
struct WholeGame : GameSession, testing::Test {};
