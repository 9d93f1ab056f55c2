#pragma once

#include <filesystem>
#include <string>

#include "tools/packer/Picture.h"

// An SVG drawing. One unit of its own width and height is one unit of the interface.
class SvgPicture {
public:
    SvgPicture(const std::filesystem::path& file, std::string text);                         // throws ContentError
    SvgPicture(const std::filesystem::path& file, std::string text, int width, int height);  // in this size, whatever its svg element says

    int Width() const { return width; }
    int Height() const { return height; }
    std::string Attribute(const char* name) const;  // of the outermost element; empty when missing
    Picture Render(float scale) const;              // throws ContentError

private:
    std::filesystem::path file;
    std::string text;
    int width = 0, height = 0;
};
