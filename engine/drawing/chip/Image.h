#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

// A picture in memory, with four bytes per pixel (red, green, blue, alpha) and the top row first. Colours aren't premultiplied.
struct Image {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    Image() = default;
    Image(int width, int height) : width(width), height(height), pixels(size_t(width) * size_t(height) * 4) {}

    bool Empty() const { return pixels.empty(); }
    uint8_t* At(int x, int y) { return &pixels[(size_t(y) * size_t(width) + size_t(x)) * 4]; }
    const uint8_t* At(int x, int y) const { return &pixels[(size_t(y) * size_t(width) + size_t(x)) * 4]; }

    static Image Decode(std::span<const std::byte> file);  // PNG or JPEG; a damaged file gives an empty image
    static Image StandIn();                                // the chequered picture that replaces a damaged one
    std::vector<std::byte> Png() const;
    std::vector<std::byte> Jpeg(int quality = 80) const;  // 1..100; alpha is lost
    Image Resized(int newWidth, int newHeight) const;     // empty if this image or the new size is
    bool SavePng(const std::string& path) const;
};
