/*
 * Stands in the shared list ShownInterface::alphas from when it is enabled until it is disabled.
 */
#include "engine/sprites/GroupAlpha.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/ShownInterface.h"

SCENE_CLASS(GroupAlpha, Component, alpha)

void GroupAlpha::WhenEnabled() {
    ShownInterface::alphas.push_back(this);
}

void GroupAlpha::WhenDisabled() {
    std::erase(ShownInterface::alphas, this);
}
