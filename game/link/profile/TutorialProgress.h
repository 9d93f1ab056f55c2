#pragma once

#include "engine/objects/Shared.h"

struct PatternData;

// What is left for the tutor to say in the hangar. TutorialIndex tells which tutorial is due.
namespace ProfileInfo {
bool IsTutorTeaching();                      // whether the tutor has something to say in the main menu
bool IsModuleOnItsWay();                     // then there is nothing to do in the armory
Shared<PatternData> AffordableCamouflage();  // the one that the tutor proposes; null if the player can't pay for any
}
