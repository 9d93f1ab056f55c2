#include "game/gui/pictures/SpriteFromRes.h"

#include "engine/content/Assets.h"
#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/SpriteFromTexture.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/CameraAnchor.h"
#include "game/foundation/tools/DT.h"
#include "game/link/texts/Localizer.h"
#include "game/options/GameData.h"
#include "game/options/Interface.h"

SCENE_CLASS(SpriteFromRes, Component, texName, sprName, sprFromTex, controlledAnchor, isCrossProjectTexture, useQualityDependentTextures)

void SpriteFromRes::Init() {
    if (std::exchange(isInited, true)) return;
    if (controlledAnchor && !controlledAnchor->camera) controlledAnchor->camera = GameData::CurSceneGuiCamera();
    if (!sprite) sprite = sprFromTex->object.Get<BaseSprite>();
}

// The character who speaks to the player depends on the language.
static std::string FigureOfLanguage(const std::string& name) {
    const bool isRussian = Localizer::Language() == Localizer::LocalizationLanguage::Russian;
    static const std::pair<const char*, const char*> figures[] = {{"Lady", "Man"}, {"tutorCharacter", "tutorCharacterMan"}};
    for (const auto& [russian, other] : figures)
        if (name == russian || name == other) return isRussian ? russian : other;
    return name;
}

std::string SpriteFromRes::PathOf(const std::string& name) const {
    // Pictures that depend on the graphics quality are in a folder for each resolution, "1x" and "2x".
    const std::string folder = (isCrossProjectTexture ? "Common" : ToString(GameData::CurInterface())) + "/Textures/";
    return folder + (useQualityDependentTextures ? SpriteCollection::platform + "/" : "") + name;
}

static bool IsPicture(const std::string& path) {
    return Assets::Has(path, "png") || Assets::Has(path, "jpg");
}

bool SpriteFromRes::HasTexture(const std::string& name) const {
    return name.find_first_of("/\\") == name.npos && IsPicture(PathOf(name));
}

void SpriteFromRes::SetTexture(std::string name) {
    if (name.empty()) return;
    name = FigureOfLanguage(name);
    // Spare, because no template sets `sprName`: on a vehicle's card, these two names stand for the picture that the text of `sprName`
    // names. That text is "info" until the card is filled in.
    if (sprName && (name == "VehicleOfferBG" || name == "VehicleKitDetails") && *sprName->text != "info") name = sprName->text;

    Init();
    texName = name;
    const std::string path = PathOf(name);
    if (!IsPicture(path)) return DT::LogError("SpriteFromRes. Cant find texture {0}", "Assets/Resources/" + path);
    if (object.Shown())
        sprFromTex->Show(Texture::Load(path));
    else
        sprFromTex->texture = {};  // loaded when the object is shown
}

void SpriteFromRes::SetTexture(const std::string& name, float x, float y) {
    SetTexture(name);
    SetTextureDimensions(x, y);
}

void SpriteFromRes::SetTextureDimensions(float x, float y) {
    Init();
    if (const auto sliced = sprite.As<SlicedSprite>()) sliced->dimensions = {x, y};
}

void SpriteFromRes::WhenEnabled() {
    SetTexture(texName);
    sprFromTex->object.Active(true);
}

void SpriteFromRes::WhenDisabled() {
    if (!sprFromTex) return;  // it may already have been destroyed
    sprFromTex->texture = {};
    if (sprite) {  // its collection would keep the texture in memory
        sprite->collection = {};
        sprite->picture = "";
    }
    sprFromTex->object.Active(false);
}
