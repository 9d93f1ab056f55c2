#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Rows of pixels from the top, four bytes each: red, green, blue, alpha; colours premultiplied with alpha.
struct Picture {
    int width = 0, height = 0;
    std::vector<uint32_t> pixels;

    Picture(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}
    uint32_t& At(int x, int y) { return pixels[size_t(y) * width + x]; }
    uint32_t At(int x, int y) const { return pixels[size_t(y) * width + x]; }

    // Copies `part` to (x, y) and repeats its outermost pixels in a rim round it, `rim` pixels wide, so that smooth sampling at its edge
    // never picks up a neighbour's pixels.
    void Place(const Picture& part, int x, int y, int rim);
    void SwapRedAndBlue();         // cairo stores blue first
    Picture Unmultiplied() const;  // as other programs expect a PNG to be
    std::string Png() const;       // of the bytes as they are
};
