/*
 * Flips one flag and sets both groups from it, so that they are always opposite after a swap.
 * Until then, the scene's own state stands.
 */
#include "game/spare/SwapControlsWithObjectGroups.h"

#include "engine/data/SceneClass.h"
#include "game/gui/tools/MiscToolsScene.h"

SCENE_CLASS(SwapControlsWithObjectGroups, SwapableControls, baseSettingsObjectsGroup, swappedSettingsObjectsGroup)

void SwapControlsWithObjectGroups::Swap() {
    swapped = !swapped;
    MiscTools::SetObjectsActivity(baseSettingsObjectsGroup, !swapped);
    MiscTools::SetObjectsActivity(swappedSettingsObjectsGroup, swapped);
}
