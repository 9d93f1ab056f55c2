#include "rules/GameVersion.h"

#ifndef OWN_VERSION
#define OWN_VERSION  // hosts who build a changed game have one, such as ".1", which follows the number below
#endif

// Raise it with every change after which an older game would see a different battle: in what devices send to each other or accept, in what
// a vehicle can do, or in where something stands on a map.
const char* const gameVersion = "2.7" OWN_VERSION;
