#include "rules/GameVersion.h"

#ifndef OWN_VERSION
#define OWN_VERSION  // a host who builds a changed game has one, such as ".1", behind the number below
#endif

// Raise it with each change after which an older game would see another battle than yours: in what devices tell or believe each other, in
// what a vehicle can do, in where something stands on a map.
const char* const gameVersion = "2.4" OWN_VERSION;
