#include "engine/widgets/Curtain.h"

#include <algorithm>
#include <vector>

#include "engine/data/SceneClass.h"
#include "engine/widgets/InterfaceCamera.h"
#include "engine/widgets/ShownInterface.h"

SCENE_CLASS(Curtain, Component)

static std::vector<const Curtain*> drawn;

std::optional<int> Curtain::Highest() {
    std::optional<int> highest;  // none is less than any order
    for (const Curtain* curtain : drawn)
        if (const InterfaceCamera* camera = ShownInterface::CameraOf(curtain->object)) highest = std::max(highest, {camera->order});
    return highest;
}

void Curtain::WhenEnabled() {
    drawn.push_back(this);
}

void Curtain::WhenDisabled() {
    std::erase(drawn, this);
}
