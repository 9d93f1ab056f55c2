#include "game/shop/VIPOffer.h"

#include "game/foundation/JsonPrefs.h"

VIPOffer::VIPOffer(const JsonPrefs& prefs) : ID(prefs.ValueString("id")), DurationDiff(prefs.ValueInt("durationDiff")) {}
