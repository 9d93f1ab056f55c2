#include "engine/drawing/chip/Cubemap.h"

#include "engine/content/Assets.h"
#include "engine/device/Log.h"
#include "engine/drawing/chip/Gl.h"
#include "engine/drawing/chip/PaintedPictures.h"

Shared<Cubemap> Cubemap::Load(const std::string& name) {
    static AssetCache<Cubemap> cubemaps;
    return cubemaps.Get(name, [&] { return std::make_shared<Cubemap>(name); });
}

const Cubemap& Cubemap::Clear() {
    static const Cubemap clear("");
    return clear;
}

Cubemap::~Cubemap() {
    if (handle && context == Gl::context && Gl::Ready()) glDeleteTextures(1, &handle);
}

Image Cubemap::Faces() const {
    if (name.empty()) return Image(6, 1);
    Image faces = PaintedPictures::Named(name);
    if (const auto found = faces.Empty() ? Assets::Read(name, "png") : std::nullopt)
        faces = Image::Decode(std::as_bytes(std::span(found->bytes)));
    if (!faces.Empty() && faces.width == 6 * faces.height) return faces;
    Log::Error("Cube map '" + name + "' is missing, or isn't six squares side by side");
    return Image(6, 1);
}

unsigned Cubemap::Handle() const {
    if (handle && context == Gl::context) return handle;
    context = Gl::context;
    glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_CUBE_MAP, handle);
    glTexParameteri(GL_TEXTURE_CUBE_MAP, GL_TEXTURE_MIN_FILTER, GL_LINEAR);

    const Image faces = Faces();
    const int side = faces.height;
    glPixelStorei(GL_UNPACK_ROW_LENGTH, faces.width);
    for (int face = 0; face < 6; face++)
        glTexImage2D(GL_TEXTURE_CUBE_MAP_POSITIVE_X + face, 0, GL_RGBA8, side, side, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     faces.At(face * side, 0));
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    return handle;
}
