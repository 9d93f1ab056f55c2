/*
 * Draws SVG text into pixels and reads attributes of its outermost element. Only the text is kept:
 * Attribute parses it with pugixml and Render with librsvg, anew at each call. What either library
 * reports as an error becomes a ContentError that names the file.
 */
#include "tools/packer/SvgPicture.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <memory>
#include <pugixml.hpp>

#include "engine/content/ContentError.h"

SvgPicture::SvgPicture(const std::filesystem::path& file, std::string text) : file(file), text(std::move(text)) {
    // atoi gives 0 for a missing attribute, which the check below then rejects.
    width = std::atoi(Attribute("width").c_str());
    height = std::atoi(Attribute("height").c_str());
    // Sprites are also packed at half their size, where an odd side would end within a pixel and blur.
    if (width <= 0 || height <= 0 || width % 2 || height % 2)
        throw ContentError(file.string() + ": expected an even width and height, in plain numbers, on its svg element");
}

// Parses nothing, so broken text only shows when Attribute or Render is called.
SvgPicture::SvgPicture(const std::filesystem::path& file, std::string text, int width, int height)
    : file(file), text(std::move(text)), width(width), height(height) {}

std::string SvgPicture::Attribute(const char* name) const {
    pugi::xml_document document;
    const auto result = document.load_buffer(text.data(), text.size());
    if (!result) {
        const auto line = std::count(text.begin(), text.begin() + result.offset, '\n') + 1;
        throw ContentError(file.string() + ":" + std::to_string(line) + ": " + result.description());
    }
    return document.document_element().attribute(name).value();
}

Picture SvgPicture::Render(float scale) const {
    GError* error = nullptr;
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> drawing(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error), g_object_unref);
    Picture picture(int(std::lround(width * scale)), int(std::lround(height * scale)));
    if (drawing) {
        // cairo draws straight into the picture's memory, so the surface must be gone before the
        // picture is.
        cairo_surface_t* surface =
            cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(picture.pixels.data()), CAIRO_FORMAT_ARGB32, picture.width,
                                                picture.height, picture.width * int(sizeof(uint32_t)));
        cairo_t* canvas = cairo_create(surface);
        const RsvgRectangle whole = {0, 0, double(picture.width), double(picture.height)};
        rsvg_handle_render_document(drawing.get(), canvas, &whole, &error);
        cairo_destroy(canvas);
        cairo_surface_destroy(surface);
    }
    // Comes after canvas and surface are freed, because a throw before that would leak them. It
    // serves both failures: without a drawing, the error is the one from parsing.
    if (error) {
        const std::string message = error->message;
        g_error_free(error);
        throw ContentError(file.string() + ": " + message);
    }
    picture.SwapRedAndBlue();
    return picture;
}
