#include "game/shop/bank/BankOffer.h"

#include "game/link/requests/JsonPrefs.h"

BankOffer::BankOffer(const JsonPrefs& prefs) : ID(prefs.ValueString("id")), Price(prefs.ValuePrice("price")) {}
