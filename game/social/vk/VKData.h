#pragma once

#include <string>

// The player, as described by VK's page.
struct VKData {
    std::string ViewerId, FirstName, LastName, Photo;

    // Spare: nothing calls these.
    std::string FormatName() const;  // at most 20 characters
};
