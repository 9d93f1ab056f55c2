#include "game/gui/windows/WaitingIndicatorBase.h"

#include "engine/data/SceneClass.h"
#include "engine/device/Log.h"
#include "engine/sprites/SpriteFromTexture.h"
#include "engine/widgets/CameraAnchor.h"
#include "game/gui/windows/BravikSplashScreen.h"
#include "game/gui/windows/WaitingIndicatorWrapper.h"

SCENE_RECORD(WaitingIndicatorBase::Parent, type, transform)
SCENE_CLASS(WaitingIndicatorBase, Component, wrapper, circleSpeed, anchors, parents)

void WaitingIndicatorBase::BeforeFirstFrame() {
    if (!BravikSplashScreen::Instance) return;
    for (const auto& anchor : anchors)
        if (anchor) anchor->camera = BravikSplashScreen::Instance->GuiCamera;
}

void WaitingIndicatorBase::EachPhysicsStep() {
    if (IsTurning()) Turn(circleSpeed);
}

bool WaitingIndicatorBase::IsTurning() const {
    return wrapper && wrapper->object.Active() && wrapper->circle;
}

void WaitingIndicatorBase::Turn(float degrees) {
    Pose& pose = wrapper->circle->object.pose;
    pose.rotation = pose.rotation * Quat::Euler(0, 0, degrees);
}

void WaitingIndicatorBase::Show(const Ref<SceneObject>& parent, const std::optional<Vec3>& position) {
    if (!wrapper) return Log::Info("WaitingIndicatorBase.wrapper == null!");
    wrapper->object.Parent(parent ? parent : DefaultParent());
    if (position) wrapper->object.pose.position = *position;
    wrapper->object.Active(true);
}

void WaitingIndicatorBase::Hide() {
    if (!wrapper) return Log::Info("WaitingIndicatorBase.Hide(). wrapper == null!");
    wrapper->object.Parent(DefaultParent());
    wrapper->object.Active(false);
}

void WaitingIndicatorBase::SetActive(bool on) {
    on ? Show() : Hide();
}

bool WaitingIndicatorBase::IsShowed() const {
    if (!wrapper) Log::Info("IsShowed: wrapper == null");
    return wrapper && wrapper->object.Active();
}

Ref<SceneObject> WaitingIndicatorBase::GetParent(ParentType type) {
    for (const Parent& parent : parents)
        if (parent.type == type) return parent.transform;
    return {};
}
