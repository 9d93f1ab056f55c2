/*
 * A tap on this row goes straight to ClansManager, without a context menu.
 */
#include "game/social/leaderboards/ScoresItemCreateClan.h"

#include "engine/data/SceneClass.h"
#include "game/social/clans/ClansManager.h"

SCENE_CLASS(ScoresItemCreateClan, ScoresItem)

void ScoresItemCreateClan::OnClick() {
    ClansManager::Instance->OpenClansWebPage();
}
