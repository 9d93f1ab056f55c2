#pragma once

#include "engine/objects/SceneObject.h"
#include "game/vehicles/base/PlayerControls.h"

class ActivationScript;
class BoxCollider2D;
class ClickableItem;
class FlightController;
class SlicedSprite;

// The slider that sets the speed of aircraft and spaceships. The thumb can be dragged, tapped along the bar, stepped with two buttons or
// moved with keys, and stays where it is left. The filler shows how much of that speed the vehicle has reached.
class ThrottleLevel : public Component {
public:
    // Interface units a second at which the thumb of a CentredThrottleLevel returns to the middle. The two buttons move the thumb at 240,
    // because they add the distance of a physics step (0.02 s) every 1/60 s.
    static constexpr float THUMB_SLIDING_SPEED = 200;

    static inline float& Value = PlayerControls::throttle;

    Ref<SceneObject> wrapper;
    Ref<SceneObject> thumb;                                 // touchable; at height 0 it is at the bar's lower end
    Ref<SceneObject> filler;                                // a sliced sprite; its touchable box is the whole bar
    Ref<SlicedSprite> sprBackground;                        // anchored at its lower end; its height is the thumb's travel
    float throttleMultiplier = 2;                           // interface units every 1/60 s while a key is held
    Ref<ActivationScript> platformSpecificPositionChanger;  // state 0 for touch, 1 for a keyboard; may be missing

    bool IsOn = true;  // if false, the throttle stays as it is

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrame() override;

    void OnBtnHigherPressed() { isThumbPressedHigher = true; }
    void OnBtnLowerPressed() { isThumbPressedLower = true; }
    void OnBtnRelease() { isThumbPressedHigher = isThumbPressedLower = false; }
    void OnLevelBarPressed() { isBarPressed = true; }
    void OnLevelBarReleased() { isBarPressed = false; }
    void OnLevelPressed() { isThumbPressed = true; }
    void OnLevelReleased() { isThumbPressed = false; }

protected:
    static constexpr float MinFillerSize = 0, MinThumbPosition = 0;
    float MaxThumbPosition() const;
    virtual float MaxFillerSize() const { return MaxThumbPosition(); }
    float AccelerationProgress() const;  // the vehicle's speed as a fraction of the wanted speed

    virtual void ResetThumbPosition();  // sends the thumb back to its starting place; the thumb and Value follow in the next frame
    virtual void SetupFiller();         // its initial length, until UpdateFiller can show a vehicle's speed
    virtual void UpdateFiller();
    virtual void UpdateValue();
    virtual void CalcThumbAndBarReleased();
    void ShowFiller(float height);  // a negative height extends downwards

    Vec3 thumbPosition;                // where the thumb will be in the next frame
    float targetFillerDimensions = 0;  // the filler's height once the speed is reached
    Ref<BoxCollider2D> fillerCollider;

private:
    void Init();
    void OnMyTankRespawned();
    void CalcThumbPressed();
    void CalcThumbPressedHigher();
    void CalcThumbPressedLower();
    void FollowFinger(const ClickableItem& touched);

    Ref<FlightController> flightController;
    Ref<SlicedSprite> fillerSprite;
    Ref<ClickableItem> thumbUIItem, fillerUIItem;
    bool isBarPressed = false, isThumbPressed = false, isThumbPressedHigher = false, isThumbPressedLower = false;
};
