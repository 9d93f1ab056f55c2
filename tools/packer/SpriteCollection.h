#pragma once

#include <filesystem>
#include <vector>

#include "engine/content/SpriteTable.h"
#include "tools/packer/SvgPicture.h"

// The sprites of one folder: a sprite for each SVG file, named like it, and one for each line of its "variants.txt":
//     btnOrange = btnBlue #3E5F78>#F08A3C #2A4456>#D2601F
// which is the picture of btnBlue with these pieces of its text replaced.
// Its "imported.txt" names drawings that lie elsewhere on the system: WIDTH HEIGHT FOLDER PATTERN
// Attributes of the svg element: data-borders="24" or "left right bottom top", which keep their width when the rest is stretched, and
// data-anchor="0.5 0".
class SpriteCollection {
public:
    explicit SpriteCollection(const std::filesystem::path& folder);  // throws ContentError

    // Writes FOLDER/NAME.sprites, FOLDER/2x/NAME.png and FOLDER/1x/NAME.png.
    void Write(const std::filesystem::path& folder, const std::string& name) const;
    // A picture of all sprites with their names, for people.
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
