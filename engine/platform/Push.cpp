#include "engine/platform/Push.h"

Task<Push::Registration> Push::Register(std::string, std::string) {
    co_await NextFrame;  // like a real service, it never answers within the call
    co_return Registration{.error = "not available"};
}
