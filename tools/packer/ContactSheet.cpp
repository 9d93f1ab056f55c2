/*
 * Draws the sprites of a collection with their names below them into one PNG, for people to look
 * at. It first lays out all cells, because the height of the sheet is known only after the last
 * row, and then paints them with cairo.
 */
#include <cairo.h>

#include <algorithm>

#include "engine/content/ContentError.h"
#include "tools/packer/SpriteCollection.h"

void SpriteCollection::WriteContactSheet(const std::filesystem::path& file) const {
    // 1. Rows of cells, each as wide as its sprite or the sprite's name. The background is as green as the game's grass, on which all
    // sprites must be readable.
    constexpr int sheetWidth = 1600, gap = 16, textHeight = 18;
    // Points into the collection's own list, which doesn't change while the sheet is drawn.
    struct Cell {
        const Source* source;
        int x, y;
    };
    std::vector<Cell> cells;
    int x = gap, y = gap, rowHeight = 0;
    for (const Source& source : sources) {
        const int cellWidth = std::max(source.picture.Width(), int(source.sprite.name.size()) * 8);  // about 8 for each letter
        // A cell 100 wide at x = 1490 would need 1606 of the 1600 pixels, so it starts a new row.
        // The check for x > gap keeps a cell wider than the sheet from leaving an empty row above
        // it.
        if (x + cellWidth + gap > sheetWidth && x > gap) {
            x = gap;
            y += rowHeight + gap;
            rowHeight = 0;
        }
        cells.push_back({&source, x, y});
        x += cellWidth + gap;
        rowHeight = std::max(rowHeight, source.picture.Height() + textHeight);
    }

    // 2. Draw them.
    cairo_surface_t* sheet = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, sheetWidth, y + rowHeight + gap);
    cairo_t* canvas = cairo_create(sheet);
    cairo_set_source_rgb(canvas, 0.5, 0.6, 0.3);
    cairo_paint(canvas);
    cairo_select_font_face(canvas, "Roboto Condensed", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    cairo_set_font_size(canvas, 13);
    for (const Cell& cell : cells) {
        // Cairo draws from these pixels without copying them, so the picture must live as long as
        // the surface made from it.
        Picture picture = cell.source->picture.Render(/*scale=*/1);
        picture.SwapRedAndBlue();  // cairo's order of colours
        cairo_surface_t* sprite = cairo_image_surface_create_for_data(
            reinterpret_cast<unsigned char*>(picture.pixels.data()), CAIRO_FORMAT_ARGB32, picture.width, picture.height, picture.width * 4);
        cairo_set_source_surface(canvas, sprite, cell.x, cell.y);
        cairo_paint(canvas);
        cairo_surface_destroy(sprite);
        // Besides choosing black for the name, this makes the canvas let go of the sprite's
        // surface before its pixels are freed.
        cairo_set_source_rgb(canvas, 0, 0, 0);
        cairo_move_to(canvas, cell.x, cell.y + picture.height + textHeight - 5);
        cairo_show_text(canvas, cell.source->sprite.name.c_str());
    }
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    // The result is kept so that canvas and sheet are freed before a failure is thrown.
    const bool written = cairo_surface_write_to_png(sheet, file.c_str()) == CAIRO_STATUS_SUCCESS;
    cairo_destroy(canvas);
    cairo_surface_destroy(sheet);
    if (!written) throw ContentError(file.string() + ": cannot be written");
}
