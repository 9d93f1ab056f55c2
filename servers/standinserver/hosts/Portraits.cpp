// The pictures of the networks' users: one face, in different colours for each user.
#include <stb_image_write.h>

#include <array>
#include <cmath>

#include "servers/standinserver/hosts/Hosts.h"
#include "servers/standinserver/networks/Network.h"

namespace {
using Rgb = std::array<unsigned char, 3>;

struct Looks {
    Rgb wall, hair, shirt;
};
constexpr Looks looks[] = {{{255, 208, 130}, {140, 62, 30}, {52, 130, 110}},
                           {{150, 200, 235}, {50, 42, 38}, {190, 70, 55}},
                           {{190, 225, 160}, {235, 195, 90}, {70, 90, 170}},
                           {{235, 175, 175}, {110, 110, 115}, {60, 70, 80}},
                           {{205, 185, 235}, {30, 28, 40}, {235, 160, 50}}};
constexpr int side = 100;

// From front to back: eyes and mouth, face, hair, shirt, wall.
Rgb ColourAt(int x, int y, const Looks& own) {
    constexpr Rgb skin = {244, 200, 165}, dark = {60, 40, 35};
    const auto isIn = [&](double centreX, double centreY, double radius) { return std::hypot(x - centreX, y - centreY) < radius; };
    if (isIn(41, 47, 3) || isIn(59, 47, 3) || (isIn(50, 54, 10) && !isIn(50, 48, 13))) return dark;
    if (isIn(50, 48, 23) && y > 34) return skin;
    if (isIn(50, 42, 28)) return own.hair;
    return isIn(50, 116, 44) ? own.shirt : own.wall;
}

std::string Portrait(const Looks& own) {
    std::vector<Rgb> pixels;
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) pixels.push_back(ColourAt(x, y, own));
    std::string file;
    const auto append = [](void* to, void* bytes, int size) { static_cast<std::string*>(to)->append(static_cast<char*>(bytes), size); };
    stbi_write_png_to_func(append, &file, side, side, 3, pixels.data(), side * 3);
    return file;
}
}

void AddPortraits(StandInServer& server) {
    for (size_t i = 0; i < Network::users.size(); ++i) {
        const std::string& id = Network::users[i].id;
        const auto serve = [&server, id, i](const HttpRequest&) {
            server.NoteReceived("pictures", "portrait", {{"user", id}});
            return HttpResponse{200, "image/png", Portrait(looks[i % std::size(looks)])};
        };
        server.On("GET", "/pictures/" + id + ".png", serve);
        server.On("GET", "/facebook/" + id + "/picture", serve);
    }
}
