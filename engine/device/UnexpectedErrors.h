#pragma once

#include <set>

#include "engine/device/Log.h"

namespace Log {
// Errors that a test caused without expecting them. An error is expected if the test has found it with Record::Has.
std::set<std::string> UnexpectedErrors(const Record& record);
// Also expects these, whether or not they occur, because that may depend on the machine's speed.
void MayTell(std::initializer_list<std::string_view> errors);
}
