#include "game/spare/AfterErrorInforming.h"

#include "game/hangar/pages/HangarController.h"

void ProfileInfo::AfterErrorInforming() {
    HangarController::QuitGame(MessageBox::Answer::Yes);
}
