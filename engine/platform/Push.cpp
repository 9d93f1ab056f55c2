#include "engine/platform/Push.h"

Task<Push::Registration> Push::Register(std::string, std::string) {
    co_await NextFrame;
    co_return Registration{.error = "not available"};
}
