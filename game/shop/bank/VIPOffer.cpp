#include "game/shop/bank/VIPOffer.h"

#include "game/link/requests/JsonPrefs.h"

VIPOffer::VIPOffer(const JsonPrefs& prefs) : ID(prefs.ValueString("id")), DurationDiff(prefs.ValueInt("durationDiff")) {}
