#include "game/shop/BankOffer.h"

#include "game/foundation/JsonPrefs.h"

BankOffer::BankOffer(const JsonPrefs& prefs) : ID(prefs.ValueString("id")), Price(prefs.ValuePrice("price")) {}
