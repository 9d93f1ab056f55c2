#include "engine/drawing/chip/Texture.h"

#include <algorithm>
#include <cassert>
#include <cstring>

#include "engine/content/Assets.h"
#include "engine/device/Log.h"
#include "engine/drawing/chip/Gl.h"
#include "engine/drawing/chip/PaintedPictures.h"

Texture::Texture(std::string name, Image image, Sampling sampling) : name(std::move(name)), sampling(sampling), loaded(true) {
    Take(std::move(image));
}

Texture::Texture(std::string name, Source source, Sampling sampling)
    : name(std::move(name)), source(std::move(source)), sampling(sampling) {}

Texture::~Texture() {
    Unload();
}

const Texture& Texture::White() {
    static const Texture white("white", [] {
        Image image(1, 1);
        std::memset(image.At(0, 0), 255, 4);
        return image;
    });
    return white;
}

Shared<Texture> Texture::Load(const std::string& name) {
    static AssetCache<Texture> textures;
    auto read = [name] {
        if (const Image painted = PaintedPictures::Named(name); !painted.Empty()) return painted;
        for (const char* type : {"png", "jpg"})
            if (const auto found = Assets::Read(name, type)) return Image::Decode(std::as_bytes(std::span(found->bytes)));
        return Image();  // the texture logs its name and shows the stand-in
    };
    return textures.Get(name, [&] { return std::make_shared<Texture>(name, read, Sampling{.repeats = true, .mipmaps = true}); });
}

int Texture::Width() const {
    Fetch();
    return width;
}

int Texture::Height() const {
    Fetch();
    return height;
}

bool Texture::Damaged() const {
    Fetch();
    return damaged;
}

void Texture::Fetch() const {
    if (loaded) return;
    loaded = true;
    if (!source) return;
    Image read;
    try {
        read = source();
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
    Take(std::move(read));
}

void Texture::Take(Image taken) const {
    assert(taken.Empty() || taken.pixels.size() == size_t(taken.width) * size_t(taken.height) * 4);
    damaged = taken.Empty();
    if (damaged) Log::Error("Picture '" + name + "' is damaged or missing");
    image = damaged ? Image::StandIn() : std::move(taken);
    width = image.width;
    height = image.height;
    changedFrom = 0;
    changedTo = height;
}

void Texture::Replace(Image image) {
    Unload();
    source = {};
    loaded = true;
    Take(std::move(image));
}

void Texture::Write(int x, int y, const Image& block) {
    assert(block.pixels.size() == size_t(block.width) * size_t(block.height) * 4);
    // 1. Get the image again if it was dropped. From now on it is the only copy, because the source doesn't know about the change.
    if (image.Empty()) loaded = false;
    Fetch();
    source = {};

    // 2. Copy the part that lies inside.
    const int left = std::max(0, -x), right = std::min(block.width, width - x);
    const int top = std::max(0, -y), bottom = std::min(block.height, height - y);
    if (left >= right || top >= bottom || image.Empty()) return;
    for (int row = top; row < bottom; row++) std::memcpy(image.At(x + left, y + row), block.At(left, row), size_t(right - left) * 4);

    // 3. Only these rows are sent again.
    const bool none = changedFrom == changedTo;
    changedFrom = none ? y + top : std::min(changedFrom, y + top);
    changedTo = none ? y + bottom : std::max(changedTo, y + bottom);
}

void Texture::Unload() {
    if (handle && context == Gl::context && Gl::Ready()) glDeleteTextures(1, &handle);
    handle = 0;
    image = {};
    loaded = false;
}

unsigned Texture::Handle() const {
    const bool lost = handle && context != Gl::context;
    if (lost) {
        handle = 0;
        loaded = !image.Empty();
        changedFrom = 0;
        changedTo = height;
    }
    Fetch();
    if (changedFrom < changedTo && !image.Empty()) Send();
    return handle;
}

static void Premultiply(Image& image) {
    for (uint8_t *pixel = image.pixels.data(), *end = pixel + image.pixels.size(); pixel < end; pixel += 4)
        if (const int alpha = pixel[3]; alpha < 255)
            for (int c = 0; c < 3; c++) pixel[c] = uint8_t((pixel[c] * alpha + 127) / 255);
}

static Image Halved(const Image& image) {
    Image half(std::max(image.width / 2, 1), std::max(image.height / 2, 1));
    const int right = image.width > 1 ? 4 : 0, below = image.height > 1 ? image.width * 4 : 0;  // bytes to the neighbours
    for (int y = 0; y < half.height; y++) {
        const uint8_t* from = image.At(0, 2 * y);
        for (uint8_t *to = half.At(0, y), *end = to + half.width * 4; to < end; from += 8, to += 4)
            for (int c = 0; c < 4; c++) to[c] = uint8_t((from[c] + from[c + right] + from[c + below] + from[c + right + below] + 2) / 4);
    }
    return half;
}

static void SendLevel(int level, const Image& image) {
    glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, image.width, image.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
}

void Texture::Send() const {
    // 1. Set how a new texture is sampled.
    const bool fresh = !handle;
    if (fresh) glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    if (fresh) {
        const GLint near = sampling.smooth ? GL_LINEAR : GL_NEAREST;
        const GLint edge = sampling.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, sampling.mipmaps ? GL_LINEAR_MIPMAP_LINEAR : near);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    }
    if (fresh || sampling.mipmaps) {
        changedFrom = 0;
        changedTo = height;
    }

    // 2. Premultiply the colours, as sprites expect. Otherwise, smooth edges would mix with the colours of invisible pixels.
    Image rows(width, changedTo - changedFrom);
    std::memcpy(rows.pixels.data(), image.At(0, changedFrom), rows.pixels.size());
    if (!sampling.premultiplied) Premultiply(rows);
    if (fresh || sampling.mipmaps)
        SendLevel(0, rows);
    else
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, changedFrom, width, rows.height, GL_RGBA, GL_UNSIGNED_BYTE, rows.pixels.data());

    // 3. Make the smaller copies here. A driver would first compile a program of its own for them, which takes far longer.
    for (int level = 1; sampling.mipmaps && rows.width * rows.height > 1; level++) SendLevel(level, rows = Halved(rows));

    context = Gl::context;
    changedFrom = changedTo = 0;
    if (source) image = {};
}
