#include "engine/drawing/chip/Image.h"

#include <stb_image.h>
#include <stb_image_write.h>

#include <algorithm>
#include <cassert>
#include <cstring>
#include <fstream>
#include <memory>

static constexpr int largestSide = 8192;  // all that phones can draw with; also keeps a damaged header from using up all memory

Image Image::Decode(std::span<const std::byte> file) {
    auto* bytes = reinterpret_cast<const stbi_uc*>(file.data());
    const int size = int(std::min<size_t>(file.size(), INT32_MAX));
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(bytes, size, &width, &height, &channels) || width > largestSide || height > largestSide) return {};

    const std::unique_ptr<stbi_uc, void (*)(void*)> decoded(stbi_load_from_memory(bytes, size, &width, &height, &channels, 4),
                                                            stbi_image_free);
    if (!decoded) return {};
    Image image(width, height);
    std::memcpy(image.pixels.data(), decoded.get(), image.pixels.size());
    return image;
}

Image Image::StandIn() {
    constexpr int side = 16, field = 4;
    constexpr uint8_t colours[2][4] = {{255, 0, 200, 255}, {30, 30, 30, 255}};
    Image image(side, side);
    for (int y = 0; y < side; y++)
        for (int x = 0; x < side; x++) std::memcpy(image.At(x, y), colours[(x / field + y / field) % 2], 4);
    return image;
}

static void Append(void* to, void* data, int size) {
    auto& file = *static_cast<std::vector<std::byte>*>(to);
    const auto* bytes = static_cast<std::byte*>(data);
    file.insert(file.end(), bytes, bytes + size);
}

std::vector<std::byte> Image::Png() const {
    std::vector<std::byte> file;
    if (!Empty()) stbi_write_png_to_func(Append, &file, width, height, 4, pixels.data(), width * 4);
    return file;
}

std::vector<std::byte> Image::Jpeg(int quality) const {
    assert(quality >= 1 && quality <= 100);
    std::vector<std::byte> file;
    if (!Empty()) stbi_write_jpg_to_func(Append, &file, width, height, 4, pixels.data(), quality);
    return file;
}

// Each new pixel is the mean of the old ones that it covers.
Image Image::Resized(int newWidth, int newHeight) const {
    if (Empty() || newWidth <= 0 || newHeight <= 0) return {};
    const auto covered = [](int at, int from, int to) {
        const int first = at * from / to;
        return std::pair(first, std::max(first + 1, (at + 1) * from / to));
    };
    Image resized(newWidth, newHeight);
    for (int y = 0; y < newHeight; y++)
        for (int x = 0; x < newWidth; x++) {
            const auto [left, right] = covered(x, width, newWidth);
            const auto [top, bottom] = covered(y, height, newHeight);
            long long sums[4] = {};
            for (int row = top; row < bottom; row++)
                for (int column = left; column < right; column++)
                    for (int channel = 0; channel < 4; channel++) sums[channel] += At(column, row)[channel];
            for (int channel = 0; channel < 4; channel++)
                resized.At(x, y)[channel] = uint8_t(sums[channel] / ((right - left) * (bottom - top)));
        }
    return resized;
}

bool Image::SavePng(const std::string& path) const {
    const auto file = Png();
    std::ofstream stream(path, std::ios::binary);
    stream.write(reinterpret_cast<const char*>(file.data()), std::streamsize(file.size()));
    return !file.empty() && stream.flush().good();
}
