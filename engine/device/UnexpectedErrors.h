#pragma once

#include <set>

#include "engine/device/Log.h"

namespace Log {
// The errors that a test has caused without expecting them. It expects those that it has found by Record::Has.
std::set<std::string> UnexpectedErrors(const Record& record);
// Expects these too, whether they come or not: that may depend on how fast the machine is.
void MayTell(std::initializer_list<std::string_view> errors);
}
