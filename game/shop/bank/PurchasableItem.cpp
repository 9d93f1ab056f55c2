#include "game/shop/bank/PurchasableItem.h"

#include "engine/data/SceneClass.h"
#include "game/startup/WaitingIndicatorBase.h"

SCENE_CLASS(PurchasableItem, SizedCell, waitingIndicator)
