/*
 * Packs the sprites of one folder into one large picture, drawn at 2x and at 1x, with a table of
 * where each lies. The constructor gathers sources from SVG files, variants and imports, sorts
 * them by name and lets Arrange give each a place; Write only reads the result. Places are kept in
 * 2x pixels, where one unit of an SVG is one pixel. Texture coordinates are shares of the whole
 * picture, so one table serves both sizes.
 */
#include "tools/packer/SpriteCollection.h"

#define STBRP_STATIC
#define STB_RECT_PACK_IMPLEMENTATION
#include <stb_rect_pack.h>

#include <algorithm>
#include <regex>
#include <sstream>

#include "engine/content/BundleWriter.h"
#include "engine/content/ContentError.h"
#include "tools/packer/ReadFile.h"

namespace {
constexpr int rim = 2;             // repeated edge pixels round each sprite of the large picture
constexpr int largestSide = 2048;  // textures of this size work on every phone

void ReadLayout(const SvgPicture& picture, const std::filesystem::path& file, SpriteTable::Sprite& sprite) {
    sprite.size = {float(picture.Width()), float(picture.Height())};
    if (const std::string anchor = picture.Attribute("data-anchor"); !anchor.empty())
        if (!(std::istringstream(anchor) >> sprite.anchor.x >> sprite.anchor.y))
            throw ContentError(file.string() + ": expected data-anchor=\"X Y\", each 0 to 1");
    if (const std::string borders = picture.Attribute("data-borders"); !borders.empty()) {
        std::istringstream numbers(borders);
        if (!(numbers >> sprite.left)) throw ContentError(file.string() + ": expected data-borders=\"ALL\" or \"LEFT RIGHT BOTTOM TOP\"");
        // A single number ends up here and counts for all sides: "24" gives 24 left, right, bottom
        // and top.
        if (!(numbers >> sprite.right >> sprite.bottom >> sprite.top)) sprite.right = sprite.bottom = sprite.top = sprite.left;
        if (sprite.left + sprite.right > sprite.size.x || sprite.bottom + sprite.top > sprite.size.y)
            throw ContentError(file.string() + ": its borders are larger than the picture");
    }
}
}

SpriteCollection::SpriteCollection(const std::filesystem::path& folder) : folder(folder) {
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".svg") Add(entry.path(), entry.path().stem(), ReadFile(entry.path()));
    if (const auto variants = folder / "variants.txt"; exists(variants)) AddVariants(variants);
    if (const auto imported = folder / "imported.txt"; exists(imported)) AddImported(imported);

    const auto name = [](const Source& source) -> const std::string& { return source.sprite.name; };
    // Folders are listed in no particular order. Sorting makes the result independent of that and
    // puts equal names side by side, as adjacent_find needs them.
    std::ranges::sort(sources, {}, name);
    if (const auto twice = std::ranges::adjacent_find(sources, {}, name); twice != sources.end())
        throw ContentError(folder.string() + ": two sprites are called " + twice->sprite.name);
    Arrange();
}

// A variant comes with its changed text but the path of its base picture: size, anchor and borders
// follow the changed text, while errors name the base file.
void SpriteCollection::Add(const std::filesystem::path& file, const std::string& name, const std::string& svg) {
    Source source{{}, SvgPicture(file, svg)};
    source.sprite.name = name;
    ReadLayout(source.picture, file, source.sprite);
    sources.push_back(std::move(source));
}

void SpriteCollection::AddVariants(const std::filesystem::path& file) {
    std::istringstream lines(ReadFile(file));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        const std::string place = file.string() + ":" + std::to_string(++number) + ": ";
        std::istringstream words(line);
        std::string name, equals, base;
        if (!(words >> name) || name.starts_with("#")) continue;
        if (!(words >> equals >> base) || equals != "=") throw ContentError(place + "expected NAME = PICTURE OLD>NEW ...");
        const auto picture = folder / (base + ".svg");
        if (!exists(picture)) throw ContentError(place + "there is no picture " + base + ".svg");

        std::string svg = ReadFile(picture);
        for (std::string change; words >> change;) {
            const size_t arrow = change.find('>');
            // An empty OLD would be found at every position, and the loop below would never end.
            // An empty NEW is allowed and deletes OLD.
            if (arrow == change.npos || arrow == 0) throw ContentError(place + "expected OLD>NEW, found " + change);
            const std::string old = change.substr(0, arrow), fresh = change.substr(arrow + 1);
            size_t at = svg.find(old);
            if (at == svg.npos) throw ContentError(place + base + ".svg has no " + old);
            // The search goes on behind the inserted text, so that "a>aa" ends. Each change works
            // on the result of those before it: "A>B B>A" turns every A and B into A.
            for (; at != svg.npos; at = svg.find(old, at + fresh.size())) svg.replace(at, old.size(), fresh);
        }
        Add(picture, name, svg);
    }
}

void SpriteCollection::AddImported(const std::filesystem::path& file) {
    std::istringstream lines(ReadFile(file));
    for (std::string line; std::getline(lines, line);) {
        if (line.empty() || line.starts_with("#")) continue;
        int across = 0, up = 0;
        std::string from, pattern;
        // The size is checked here because this constructor of SvgPicture takes it unchecked.
        if (!(std::istringstream(line) >> across >> up >> from >> pattern) || across <= 0 || up <= 0 || across % 2 || up % 2)
            throw ContentError(file.string() + ": expected WIDTH HEIGHT FOLDER PATTERN with an even size, found " + line);
        if (!std::filesystem::is_directory(from)) throw ContentError(file.string() + ": there is no folder " + from);

        const std::regex wanted(pattern);
        for (const auto& entry : std::filesystem::directory_iterator(from)) {
            if (!std::regex_match(entry.path().filename().string(), wanted)) continue;
            Source source{{}, SvgPicture(entry.path(), ReadFile(entry.path()), across, up)};
            source.sprite.name = entry.path().stem();
            // ReadLayout isn't called for imports, so anchor and borders keep their defaults.
            source.sprite.size = {float(across), float(up)};
            sources.push_back(std::move(source));
        }
    }
}

void SpriteCollection::Arrange() {
    // The small picture is half the size of the large one, so everything lies on even pixels, and boxes are measured in pairs of pixels.
    // The rims on both sides of a sprite are Rim pairs together.
    std::vector<stbrp_rect> boxes;
    // A sprite of 48 by 32 needs 24 + 2 by 16 + 2 pairs, which is 52 by 36 pixels: 2 more on each
    // side.
    for (const Source& source : sources)
        boxes.push_back({int(boxes.size()), source.picture.Width() / 2 + rim, source.picture.Height() / 2 + rim});

    std::vector<stbrp_rect> best;
    // Tries widths from 64 to 2048 pixels in steps of 64 and keeps the smallest area.
    for (int tryWidth = 32; tryWidth <= largestSide / 2; tryWidth += 32) {
        std::vector<stbrp_node> nodes(tryWidth);
        stbrp_context context;
        stbrp_init_target(&context, tryWidth, largestSide / 2, nodes.data(), tryWidth);
        auto tried = boxes;
        if (!stbrp_pack_rects(&context, tried.data(), int(tried.size()))) continue;
        int tryHeight = 2;
        for (const stbrp_rect& box : tried) tryHeight = std::max(tryHeight, box.y + box.h);
        // At equal area the earlier, narrower try stays. While `best` is empty, there is no
        // earlier size to compare with.
        if (!best.empty() && tryWidth * 2 * tryHeight * 2 >= width * height) continue;
        width = tryWidth * 2;
        height = tryHeight * 2;
        best = std::move(tried);
    }
    if (best.empty() && !sources.empty())
        throw ContentError(folder.string() + ": its sprites don't fit into one picture; divide them among two folders");

    // The packer hands the boxes back in the order it got them, so best[i] belongs to sources[i].
    for (size_t i = 0; i < sources.size(); ++i) {
        Source& source = sources[i];
        source.x = best[i].x * 2 + rim;
        source.y = best[i].y * 2 + rim;
        const float left = float(source.x), top = float(source.y);
        // Low is the lower left corner, though y counts from the top here. A lone sprite of 48 by
        // 32 lies at (2, 2) in a picture of 64 by 36, so low is (2/64, 34/36) and high is (50/64,
        // 2/36).
        source.sprite.textureLow = {left / width, (top + source.sprite.size.y) / height};
        source.sprite.textureHigh = {(left + source.sprite.size.x) / width, top / height};
    }
}

// Places, sizes and the rim are all even, so halving them for 1x leaves no remainder: a sprite of
// 48 by 32 at (2, 2) becomes 24 by 16 at (1, 1), with a rim of 1.
Picture SpriteCollection::Draw(int scale) const {
    Picture whole(width * scale / 2, height * scale / 2);
    for (const Source& source : sources)
        whole.Place(source.picture.Render(scale / 2.f), source.x * scale / 2, source.y * scale / 2, rim * scale / 2);
    return whole;
}

void SpriteCollection::Write(const std::filesystem::path& into, const std::string& name) const {
    SpriteTable table;
    for (const Source& source : sources) table.sprites.push_back(source.sprite);
    WriteWholeFile(into / (name + ".sprites"), table.Json());
    for (int scale : {1, 2}) WriteWholeFile(into / (std::to_string(scale) + "x") / (name + ".png"), Draw(scale).Png());
}
