/*
 * Walks a folder and turns its files into assets, ready to be packed. Each file is read, filled in
 * for the edition if it is a scene or template, checked, and then drawn if it is an SVG or else
 * taken over as it is. Mistakes are gathered along the way and thrown together at the end, so one
 * run shows them for many files.
 */
#include "tools/packer/FolderAssets.h"

#include "engine/content/ContentError.h"
#include "tools/packer/Checkers.h"
#include "tools/packer/ReadFile.h"
#include "tools/packer/SvgPicture.h"

namespace {
// A type without a checker gives an empty report and so counts as free of mistakes.
std::string MistakesIn(const std::filesystem::path& file, const std::string& type, const std::string& text) {
    std::string report;
    if (const auto checker = Checkers().find(type); checker != Checkers().end())
        for (const std::string& mistake : checker->second(file.string(), text)) report += mistake + "\n";
    return report;
}

// Only the folder directly around the drawing counts: "icons/2x/cow" also gives "icons/1x/cow",
// while "2x/icons/cow" is drawn once.
void AddDrawing(std::vector<AssetToPack>& assets, const std::filesystem::path& name, const SvgPicture& drawing) {
    assets.push_back({name, "png", drawing.Render(1).Unmultiplied().Png()});
    // A picture for high-resolution screens is also drawn at half the size, for the others.
    if (name.parent_path().filename() == "2x")
        assets.push_back({name.parent_path().parent_path() / "1x" / name.filename(), "png", drawing.Render(0.5f).Unmultiplied().Png()});
}
}

std::vector<AssetToPack> FolderAssets(const std::filesystem::path& folder, Subfolders subfolders, const Edition& edition) {
    std::vector<AssetToPack> assets;
    std::string mistakes;
    for (auto entry = std::filesystem::recursive_directory_iterator(folder); entry != std::filesystem::recursive_directory_iterator();
         ++entry) {
        // This must come before the loop's ++entry, which would otherwise step into the folder.
        if (entry->is_directory() && subfolders == Subfolders::LeaveOut) entry.disable_recursion_pending();
        const std::filesystem::path& file = entry->path();
        const bool forPeople = file.extension() == ".md" || !file.has_extension() || file.filename().string().starts_with(".");
        if (!entry->is_regular_file() || forPeople) continue;

        // Marks such as {XX}, in a name as in a scene's text, stand for the edition that is packed.
        const std::string name = edition.FillIn(file.lexically_relative(folder).replace_extension());
        // Drops the dot. Files without an extension were skipped above, so there is a character to
        // drop.
        const std::string type = file.extension().string().substr(1);
        try {
            std::string bytes = ReadFile(file);
            // Comes before the check, so that the checker sees the text that will be packed. In
            // files of other types the marks stay in the text.
            if (type == "scene" || type == "template") bytes = edition.FillIn(std::move(bytes));
            mistakes += MistakesIn(file, type, bytes);
            if (type == "svg")
                AddDrawing(assets, name, SvgPicture(file, std::move(bytes)));
            else
                assets.push_back({name, type, std::move(bytes)});
        } catch (const ContentError& error) {
            // The walk goes on with the next file. An exception of another type ends it at once.
            mistakes += error.what() + std::string("\n");
        }
    }
    // Assets of files with mistakes may already be in the list, but nothing is returned once there
    // is a mistake.
    if (!mistakes.empty()) throw ContentError(mistakes);
    return assets;
}
