#include "engine/widgets/GroupAlpha.h"

#include "engine/data/SceneClass.h"
#include "engine/widgets/ShownInterface.h"

SCENE_CLASS(GroupAlpha, Component, alpha)

void GroupAlpha::WhenEnabled() {
    ShownInterface::alphas.push_back(this);
}

void GroupAlpha::WhenDisabled() {
    std::erase(ShownInterface::alphas, this);
}
