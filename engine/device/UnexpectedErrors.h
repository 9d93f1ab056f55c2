#pragma once

#include <set>

#include "engine/device/Log.h"

namespace Log {
// Those in this record for which no record has been asked. A test that asks for an error expects it.
std::set<std::string> UnexpectedErrors(const Record& record);
void MayTell(std::initializer_list<std::string_view> errors);  // or not: it depends on how fast the machine is, or doesn't matter
}
