/*
 * Holds one VK user's id, names and picture address as text.
 */
#pragma once

#include <string>

namespace Vkontakte {
struct VkUser {
    std::string Id, FirstName, LastName, AvatarUrl;
};
}
