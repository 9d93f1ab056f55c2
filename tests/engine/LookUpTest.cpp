#include "engine/net/RoomLink.h"
#include "engine/net/SteadySeconds.h"
#include "engine/web/WebRequest.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>

#include <cstdlib>
#include <string_view>

// A look-up of silent.example gets no answer for five seconds, as on a dead connection.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* wanted, addrinfo** found) {
    static const auto system = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (name && std::string_view(name) == "silent.example") std::this_thread::sleep_for(std::chrono::seconds(5));
    return system(name, service, wanted, found);
}

TEST(LookUp, HoldsUpNoOtherRequests) {
    setenv("no_proxy", "*", 1);
    const double start = SteadySeconds();
    // The first request times out after 0.1 s, but its look-up goes on. The second finds a closed port and ends at once.
    for (const char* address : {"http://silent.example/", "http://127.0.0.1:1/"}) {
        const WebRequest request = WebRequest::Get(address, {}, {.seconds = 0.1});
        while (!request.Done()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_LT(SteadySeconds() - start, 3);
}

TEST(LookUp, DoesNotHoldUpAPlayerWhoLeaves) {
    const double start = SteadySeconds();
    {
        RoomLink link("silent.example", 5055, /*key=*/std::string(64, '1'), /*greeting=*/{});
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    EXPECT_LT(SteadySeconds() - start, 3);
}
