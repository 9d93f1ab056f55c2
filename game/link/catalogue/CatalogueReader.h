#pragma once

#include "engine/device/Log.h"
#include "game/foundation/tools/OrderedMap.h"
#include "game/link/catalogue/DiscountInfo.h"
#include "game/link/requests/JsonPrefs.h"

// Helpers for the functions that read the catalogues from the game server's options.
namespace CatalogueReader {
// Logs an error and returns null if the list is missing or isn't a list. The caller then keeps the table that it has.
inline const Json* FindList(const JsonPrefs& options, const std::string& key, const char* ifMissing, const char* ifNoList) {
    const Json* found = options.Value("TanksData/" + key);
    if (found && found->is_array()) return found;
    Log::Error(found ? ifNoList : ifMissing);
    return nullptr;
}

// For tables in which a repeated id is an error: the first record stays.
template <class Record>
void AddOnce(OrderedMap<int, Shared<Record>>& table, const Shared<Record>& record, const char* kind) {
    if (table.contains(record->id))
        return Log::Error("A second " + std::string(kind) + " with the id " + std::to_string(record->id) + " is left out");
    table[record->id] = record;
}

template <class Record>
void AttachDiscounts(OrderedMap<int, Shared<Record>>& table, const JsonPrefs& options, const std::string& offers) {
    for (const Json& one : options.ValueObjectList("DiscountOfferItems/" + offers)) {
        const JsonPrefs discount(one);
        const auto found = table.find(discount.ValueInt("id", -1));
        if (found != table.end()) found->second->SetDiscount(Shared<Bravik::DiscountInfo>::Make(discount));
    }
}
}
