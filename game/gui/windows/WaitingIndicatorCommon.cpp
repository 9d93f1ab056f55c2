#include "game/gui/windows/WaitingIndicatorCommon.h"

#include "engine/data/SceneClass.h"
#include "game/gui/windows/WaitingIndicatorWrapper.h"

SCENE_CLASS(WaitingIndicatorCommon, WaitingIndicatorMK, wrapperTemplate)

void WaitingIndicatorCommon::WhenWoken() {
    MakeWrapper();
}

void WaitingIndicatorCommon::MakeWrapper() {
    wrapper = wrapperTemplate->Copy(DefaultParent())->Get<WaitingIndicatorWrapper>();
    wrapper->OnDestroyEvent += {this, &WaitingIndicatorCommon::Replace};
}

void WaitingIndicatorCommon::Replace() {
    if (!object.Shown()) return;  // this object is being destroyed, too: the program ends
    MakeWrapper();
    Hide();  // until something is busy again
}
