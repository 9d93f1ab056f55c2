/*
 * Works on pictures whose pixels are 32-bit numbers with alpha in the top byte: copies one into
 * another, converts their colours and encodes them as PNG.
 */
#include "tools/packer/Picture.h"

#include <png.h>

#include <algorithm>
#include <stdexcept>

// The rim repeats the nearest edge pixel: with a width of 4 and a rim of 1, column -1 takes column
// 0 and column 4 takes column 3. The target needs room for the rim on all sides.
void Picture::Place(const Picture& part, int x, int y, int rim) {
    for (int row = -rim; row < part.height + rim; ++row)
        for (int column = -rim; column < part.width + rim; ++column)
            At(x + column, y + row) = part.At(std::clamp(column, 0, part.width - 1), std::clamp(row, 0, part.height - 1));
}

// Turns 0xff112233 into 0xff332211; a second call undoes it.
void Picture::SwapRedAndBlue() {
    for (uint32_t& p : pixels) p = (p & 0xff00ff00) | (p & 0xff) << 16 | (p >> 16 & 0xff);
}

// Divides the colours by alpha, rounded: 64 at alpha 128 becomes 128. Fully transparent pixels
// become 0, which avoids dividing by zero, and the limit of 255 keeps a colour from spilling into
// the next.
Picture Picture::Unmultiplied() const {
    Picture plain = *this;
    for (uint32_t& pixel : plain.pixels) {
        const uint32_t alpha = pixel >> 24;
        uint32_t result = alpha << 24;
        for (int shift = 0; shift < 24 && alpha > 0; shift += 8)
            result |= std::min(255u, ((pixel >> shift & 255) * 255 + alpha / 2) / alpha) << shift;
        pixel = result;
    }
    return plain;
}

// PNG stores colours not multiplied by alpha, so call Unmultiplied first. The buffer starts at the
// largest possible size and is cut to what was written.
std::string Picture::Png() const {
    png_image image = {};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(width);
    image.height = static_cast<png_uint_32>(height);
    image.format = PNG_FORMAT_RGBA;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, '\0');
    if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), 0, nullptr)) throw std::runtime_error(image.message);
    bytes.resize(size);
    return bytes;
}
