#pragma once

#include "engine/device/Log.h"

namespace Log {
// Those in this record for which no record has been asked. A test that asks for an error expects it.
std::vector<std::string> UnexpectedErrors(const Record& record);
void MayTell(std::string_view error);  // or not, depending on how fast the machine is
}
