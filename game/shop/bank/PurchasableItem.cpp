#include "game/shop/bank/PurchasableItem.h"

#include "engine/data/SceneClass.h"
#include "game/gui/windows/WaitingIndicatorBase.h"

SCENE_CLASS(PurchasableItem, SizedCell, waitingIndicator)
