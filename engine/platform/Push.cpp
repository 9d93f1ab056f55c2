#include "engine/platform/Push.h"

Task<Push::Registration> Push::Register(std::string, std::string) {
    co_await NextFrame;  // as from a real service, the answer never comes within the call
    co_return Registration{.error = "not available"};
}
