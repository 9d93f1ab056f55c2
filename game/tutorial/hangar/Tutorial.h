#pragma once

#include <optional>
#include <string>

#include "engine/math/Pose.h"
#include "game/foundation/events/EventId.h"
#include "game/gui/pages/ChangeElementStateRequestInfo.h"
#include "game/sound/VoiceEventKey.h"
#include "game/tutorial/hangar/TutorialHolder.h"
#include "rules/Tutorials.h"

class MainMenuButtons;
class SpriteFromRes;

ENUM(TutorialPages, EnterName, MainMenu, Armory, PatternShop, VehicleShopWindow)

// One step of the hangar's tutorials: a tutor, a message and an arrow, or some of them, shown for as long as the step applies.
// TutorialsController adds it to a copy of the template "TutorialHolder".
class Tutorial : public Component {
public:
    INNER_ENUM(TutorTemplate, ArrowPointer, CharacterFromRes, TutorialMessage, TutorialHolder)
    using CamAnchors = TutorialHolder::CamAnchors;

    static constexpr const char* BUNDLE = "tutorials";
    static inline Ref<Tutorial> Instance;  // spare: the last one that was created

    static float ByAspect(float sixteenToNine, float fourToThree, float sixteenToTen);

    virtual bool IsActive() const;
    void SetParams(TutorialPages newPage, Tutorials tutorial);
    void Refresh() { Run(RefreshingRoutine()); }  // shows the step if it applies now, otherwise hides it

    void WhenWoken() override;
    void BeforeFirstFrame() override;

    // Spare: nothing calls these.
    static std::string GetHangarTemplatePath(TutorTemplate part);
    virtual bool DidThisBefore() const { return false; }

protected:
    using Element = ChangeElementStateRequestInfo::Element;

    virtual void Init();
    virtual Task<> InstantiateTutorialParts() = 0;
    virtual Routine RefreshingRoutine();
    virtual void CloseTutorial();  // marks the whole tutorial as done

    // ---- For checking whether the step applies, and for refreshing
    bool IsCurrentTutorial() const;
    bool IsOnPage() const;
    bool IsRecentlyFinished() const;  // true until the tutorial after it is finished, too
    // The priority is late if IsActive reads flags that other handlers set.
    void RefreshOn(std::initializer_list<EventId> events, int priority);
    // Refreshes, hides these elements while the step is shown, and plays its voice line once.
    Routine Present(std::set<Element> hidden, std::optional<VoiceEventKey> voice = {});

    // ---- Parts. Each is null if it can't be created, or if the step has ended in the meantime
    // `position` is in the world, and only its x is used. `yPos` is the height above the parent, or above the anchor if there is no parent.
    // A part with a localized text is named after the text's key.
    Task<Ref<SceneObject>> InstantiateTutorialPart(TutorTemplate part, CamAnchors anchor, Vec3 position, float yPos, Vec3 eulerAngles,
                                                   std::string partName, bool isLocalizationNeded, Ref<SceneObject> parent);
    Task<Ref<SceneObject>> InstantiateCharacterAbove(Ref<SceneObject> button);
    Task<Ref<SceneObject>> InstantiateMessage(Ref<SceneObject> character, std::string key, float furtherRight = 0);
    Task<Ref<SceneObject>> InstantiateArrow(Ref<SceneObject> button, CamAnchors anchor, Vec2 place, float degrees, std::string name);
    Task<Ref<SceneObject>> InstantiateArrowAbove(Ref<SceneObject> button);
    Task<> InstantiateBuyArrow(Ref<SceneObject> button, float yOffset);
    Vec2 PlaceOf(const Ref<SceneObject>& button, CamAnchors anchor) const;  // its height is relative to that anchor
    static const MainMenuButtons& Buttons();
    static float GetYPosCorrection();  // how far the screen reaches below the 16:9 that the interface is made for

    // ---- Where parts appear, by edition and screen
    virtual float CharacterXOffset() const;
    virtual float CharacterYOffset() const;
    virtual float MessageXOffset() const;
    virtual float MessageYOffset() const;
    virtual float ArrowYOffset() const;
    virtual float BackArrowXOffset() const;
    virtual float BackArrowYOffset() const;
    virtual float BuyBtnArrowXOffset() const;
    virtual float BuyBtnArrowYOffset() const;
    virtual float BuyBtnArmoryArrowYOffset() const { return 0; }
    virtual CamAnchors CharacterAnchor() const;
    virtual CamAnchors TutorialMessageAnchor() const { return CamAnchors::middleLeft; }

    Ref<TutorialHolder> holder;
    bool isInitialized = false;

private:
    Ref<SceneObject> AnchorObject(CamAnchors anchor) const;
    void SetCameraToAnchors();
    void SetupCharacterTexture();
    void OnLanguageChange() { SetupCharacterTexture(); }

    int index = 0;  // of Tutorials
    std::string page;
    bool didPlayVoice = false;
    Ref<SpriteFromRes> mainCharacterTexture;
};
