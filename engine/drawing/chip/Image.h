#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

// A picture in memory. Four bytes a pixel (red, green, blue, alpha), colours not multiplied by alpha, top row first.
struct Image {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    Image() = default;
    Image(int width, int height) : width(width), height(height), pixels(size_t(width) * size_t(height) * 4) {}

    bool Empty() const { return pixels.empty(); }
    uint8_t* At(int x, int y) { return &pixels[(size_t(y) * size_t(width) + size_t(x)) * 4]; }
    const uint8_t* At(int x, int y) const { return &pixels[(size_t(y) * size_t(width) + size_t(x)) * 4]; }

    static Image Decode(std::span<const std::byte> file);  // PNG or JPEG; damaged ones give an empty image
    static Image StandIn();                                // the chequered picture that shows in place of a damaged one
    std::vector<std::byte> Png() const;
    std::vector<std::byte> Jpeg(int quality = 80) const;  // 1..100; alpha is lost
    Image Resized(int newWidth, int newHeight) const;     // empty when this is, or the size
    bool SavePng(const std::string& path) const;
};
