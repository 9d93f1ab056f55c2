#pragma once

#include <filesystem>
#include <vector>

#include "engine/content/SpriteTable.h"
#include "tools/packer/SvgPicture.h"

// The sprites of one folder. Each SVG file is a sprite of the same name, and so is each line of "variants.txt":
//     btnOrange = btnBlue #3E5F78>#F08A3C #2A4456>#D2601F
// This is the picture of btnBlue with these pieces of its text replaced.
// Each line of "imported.txt" adds drawings from elsewhere on the system: WIDTH HEIGHT FOLDER PATTERN
// The svg element may have two attributes: data-borders="24" or "left right bottom top" gives the widths of borders that keep them when the
// rest is stretched, and data-anchor="0.5 0" is the sprite's anchor.
class SpriteCollection {
public:
    explicit SpriteCollection(const std::filesystem::path& folder);  // throws ContentError

    // Writes FOLDER/NAME.sprites, FOLDER/2x/NAME.png and FOLDER/1x/NAME.png.
    void Write(const std::filesystem::path& folder, const std::string& name) const;
    // Draws all sprites with their names, for people to look at.
    void WriteContactSheet(const std::filesystem::path& file) const;

private:
    struct Source {
        SpriteTable::Sprite sprite;
        SvgPicture picture;
        int x = 0, y = 0;  // of its upper left corner in the whole picture, at 2x
    };
    void Add(const std::filesystem::path& file, const std::string& name, const std::string& svg);
    void AddVariants(const std::filesystem::path& file);
    void AddImported(const std::filesystem::path& file);
    void Arrange();
    Picture Draw(int scale) const;

    std::filesystem::path folder;
    std::vector<Source> sources;
    int width = 0, height = 0;
};
