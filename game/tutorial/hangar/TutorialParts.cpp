#include "engine/drawing/scene/Camera.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/widgets/CameraAnchor.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/pictures/SpriteFromRes.h"
#include "game/hangar/pages/MainMenuButtons.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/texts/LabelLocalizationAgent.h"
#include "game/link/texts/Localizer.h"
#include "game/options/Edition.h"
#include "game/options/GameData.h"
#include "game/options/Interface.h"
#include "game/tutorial/hangar/Tutorial.h"
#include "game/tutorial/hangar/TutorialPointer.h"
#include "game/tutorial/hangar/TutorialsController.h"

// The parts that a step shows.

// A button's anchor takes its place only when its page is first shown. That may not have happened yet, so this places the anchor.
static Vec3 WorldPositionOf(const Ref<SceneObject>& button) {
    if (const auto anchor = button->GetAbove<CameraAnchor>()) anchor->Place();
    return button->Position();
}

std::string Tutorial::GetHangarTemplatePath(TutorTemplate part) {
    return ToString(GameData::CurInterface()) + "/GuiTemplates/Hangar/Tutorials/" + ToString(part);
}

const MainMenuButtons& Tutorial::Buttons() {
    return *TutorialsController::Instance->mainMenuButtons;
}

void Tutorial::SetCameraToAnchors() {
    for (const auto& anchor : holder->anchors) {
        anchor->camera = GameData::CurSceneGuiCamera();
        anchor->Place();
    }
}

Ref<SceneObject> Tutorial::AnchorObject(CamAnchors anchor) const {
    const auto at = size_t(anchor);
    return at < holder->anchors.size() && holder->anchors[at] ? &holder->anchors[at]->object : nullptr;
}

Vec2 Tutorial::PlaceOf(const Ref<SceneObject>& button, CamAnchors anchor) const {
    const Vec3 world = WorldPositionOf(button);
    const auto from = AnchorObject(anchor);
    return {world.x, world.y - (from ? from->Position().y : 0)};
}

float Tutorial::GetYPosCorrection() {
    const float aspect = Camera::Main()->Aspect();
    return HelpTools::Approximately(aspect, 4 / 3.f, 0.1f) ? 180 : HelpTools::Approximately(aspect, 1.6f, 0.1f) ? 60 : 0;
}

Task<Ref<SceneObject>> Tutorial::InstantiateTutorialPart(TutorTemplate part, CamAnchors anchor, Vec3 position, float yPos, Vec3 eulerAngles,
                                                         std::string partName, bool isLocalizationNeded, Ref<SceneObject> parent) {
    constexpr float depth = 5;  // any would do, because pictures are drawn in the order of `sortingOrder`
    const auto original = co_await ContentBundles::ContentBundleManager::LoadTemplateAsync(HelpTools::GameBundle(BUNDLE), ToString(part));
    if (!Alive()) co_return {};
    if (!parent) parent = AnchorObject(anchor);
    if (!parent) {
        DT::LogError("Cant setup anchor to tutorial.");
        co_return {};
    }

    try {
        const auto copy = original->Copy(parent);
        copy->pose.rotation = Quat::Euler(eulerAngles);
        copy->pose.position = {parent->World().PointInside(position).x, yPos, depth};  // yPos is relative to the parent
        if (const auto own = copy->Get<CameraAnchor>()) {  // a template may have an anchor of its own, where there is room for it
            own->camera = GameData::CurSceneGuiCamera();
            own->Place();
        }
        if (part == TutorTemplate::CharacterFromRes) mainCharacterTexture = copy->Get<SpriteFromRes>();
        SetupCharacterTexture();
        if (!partName.empty()) copy->name = partName;
        if (isLocalizationNeded) copy->Add<LabelLocalizationAgent>();  // shows the text whose key is the object's name
        co_return copy;
    } catch (const std::exception& error) {
        DT::LogError("Error while InstantiateTutorialPart! message: {0}, stacktrace = {1}", error.what(), object.Path());
        co_return {};
    }
}

void Tutorial::SetupCharacterTexture() {
    if (!mainCharacterTexture || !Edition::Current().looks.hasRussianTutor) return;
    const bool isRussian = Localizer::Language() == Localizer::LocalizationLanguage::Russian;
    mainCharacterTexture->SetTexture(isRussian ? "tutorCharacter" : "tutorCharacterMan");
}

Task<Ref<SceneObject>> Tutorial::InstantiateCharacterAbove(Ref<SceneObject> button) {
    const Vec3 position = WorldPositionOf(button) + Vec3{CharacterXOffset(), 0, 0};
    return InstantiateTutorialPart(TutorTemplate::CharacterFromRes, CharacterAnchor(), position, CharacterYOffset(), {}, "Character",
                                   /*isLocalizationNeded=*/false, {});
}

Task<Ref<SceneObject>> Tutorial::InstantiateMessage(Ref<SceneObject> character, std::string key, float furtherRight) {
    const Vec2 size = character->GetFirstBelow<SlicedSprite>(HiddenToo)->dimensions;
    // The tutor's own anchor is at the interface's left edge, where x is 0 in the world, so a distance from the tutor is also a position
    // there.
    const Vec3 position{size.x + MessageXOffset() + furtherRight, size.y, 0};
    return InstantiateTutorialPart(TutorTemplate::TutorialMessage, TutorialMessageAnchor(), position, size.y + MessageYOffset(), {},
                                   std::move(key), /*isLocalizationNeded=*/true, character);
}

Task<Ref<SceneObject>> Tutorial::InstantiateArrow(Ref<SceneObject> button, CamAnchors anchor, Vec2 place, float degrees, std::string name) {
    const auto arrow = co_await InstantiateTutorialPart(TutorTemplate::ArrowPointer, anchor, {place.x, place.y, 0}, place.y,
                                                        {0, 0, degrees}, name, /*isLocalizationNeded=*/false, {});
    if (const auto pointer = arrow ? arrow->Get<TutorialPointer>() : nullptr) pointer->target = button;
    co_return arrow;
}

Task<Ref<SceneObject>> Tutorial::InstantiateArrowAbove(Ref<SceneObject> button) {
    const Vec2 place = PlaceOf(button, CamAnchors::lowerLeft) + Vec2{0, ArrowYOffset()};
    return InstantiateArrow(button, CamAnchors::lowerLeft, place, 0, "ArrowPointerWrapper");
}

Task<> Tutorial::InstantiateBuyArrow(Ref<SceneObject> button, float yOffset) {
    const Vec3 world = WorldPositionOf(button);
    // The correction turns this into a height above the lower-left anchor.
    co_await InstantiateArrow(button, CamAnchors::lowerLeft, {world.x - BuyBtnArrowXOffset(), world.y + yOffset + GetYPosCorrection()}, 90,
                              "");
}
