#include "game/gui/windows/WaitingIndicatorWrapper.h"

#include "engine/content/Resources.h"
#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"
#include "engine/sprites/SpriteFromTexture.h"
#include "game/options/GameDataEditions.h"
#include "game/options/Interface.h"

SCENE_CLASS(WaitingIndicatorWrapper, Component, circle, customPath)

void WaitingIndicatorWrapper::WhenWoken() {
    const std::string path = customPath.empty() ? ToString(GameData::CurInterface()) + "/Textures/WaitingIndicator" : customPath;
    if (!Resources::Has(path, "png")) return Log::Error("WaitingIndicatorWrapper. Can't find texture \"Assets/Resources/" + path + "\"");
    circle->Show(Texture::Load(path));
}
