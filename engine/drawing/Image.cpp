#include "engine/drawing/Image.h"

#include <stb_image.h>
#include <stb_image_write.h>

#include <cstring>
#include <fstream>
#include <memory>

static constexpr int LargestSide = 8192;  // what phones can draw with; also keeps a damaged header from taking all memory

Image Image::Decode(std::span<const std::byte> file) {
    auto* bytes = reinterpret_cast<const stbi_uc*>(file.data());
    const int size = int(std::min<size_t>(file.size(), INT32_MAX));
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(bytes, size, &width, &height, &channels) || width > LargestSide || height > LargestSide) return {};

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

std::vector<std::byte> Image::Png() const {
    std::vector<std::byte> file;
    auto append = [](void* to, void* data, int size) {
        auto* bytes = static_cast<std::byte*>(data);
        static_cast<std::vector<std::byte>*>(to)->insert(static_cast<std::vector<std::byte>*>(to)->end(), bytes, bytes + size);
    };
    if (!Empty()) stbi_write_png_to_func(append, &file, width, height, 4, pixels.data(), width * 4);
    return file;
}

bool Image::SavePng(const std::string& path) const {
    const auto file = Png();
    std::ofstream stream(path, std::ios::binary);
    stream.write(reinterpret_cast<const char*>(file.data()), std::streamsize(file.size()));
    return !file.empty() && stream.flush().good();
}
