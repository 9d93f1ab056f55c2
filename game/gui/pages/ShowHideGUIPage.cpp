#include "game/gui/pages/ShowHideGUIPage.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(ShowHideGUIPage, Component, defaultPagePosition, MoveToDefaultPositionAndShow, Hide)

void ShowHideGUIPage::WhenWoken() {
    Dispatcher::Subscribe(EventId::AfterLocalizationLoad, this, &ShowHideGUIPage::DisActivateWindow);
}

void ShowHideGUIPage::DisActivateWindow() {
    MoveToDefaultPosition();
    Hide();
}

void ShowHideGUIPage::MoveToDefaultPosition() {
    object.pose.position = defaultPagePosition;
}

void ShowHideGUIPage::MoveToDefaultPositionAndShow() {
    MoveToDefaultPosition();
    object.Active(true);
}

void ShowHideGUIPage::Hide() {
    object.Active(false);
}
