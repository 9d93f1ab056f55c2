/*
 * The packer's command line: it reads the edition and the command, and hands the rest to the
 * function for that command. Packing gathers the assets of one folder after another and writes
 * them as one bundle. The manifest is made from bundles that are already packed, as it opens them
 * for their hashes and needs, so it has to be built after them. Failures arrive in main as
 * exceptions and become a message and an exit code.
 */
#include <algorithm>
#include <iostream>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "engine/content/ContentBundle.h"
#include "engine/content/ContentManifest.h"
#include "tools/packer/FolderAssets.h"
#include "tools/packer/SpriteCollection.h"

// The build calls the packer once for each file that it makes; content/CMakeLists.txt says which.
static const char usage[] = R"(usage:
  packer sprites FOLDER INTO             draw a folder of sprites into one picture
  packer sheet FOLDER FILE.png           draw the sprites with their names, to look at
  packer bundle FILE FOLDER...           pack the files of folders; a later folder's file replaces an earlier one's
  packer resources FILE [IN=]FOLDER...   pack whole trees; an asset's name is its path, below IN if given
  packer manifest FILE RESOURCES FOLDER NAME...
                                         list the packed bundles NAME of a folder, and their sizes in FILE.json
"--edition NAME XX" before the command fills in {Edition} and {XX} in paths, scenes and templates.
)";

using Arguments = std::vector<std::string>;

// The folders are layers: an asset of a later one replaces the asset of the same name and type.
static void Pack(const std::string& file, const Arguments& folders, Subfolders subfolders, const Edition& edition) {
    std::vector<AssetToPack> assets;
    for (const std::string& argument : folders) {
        // "ui=art/ui" reads the folder art/ui and puts "ui/" before the names of its assets.
        const size_t equals = argument.find('=');
        const std::string place = equals == argument.npos ? "" : argument.substr(0, equals) + "/";
        std::vector<AssetToPack> layer = FolderAssets(argument.substr(equals + 1), subfolders, edition);  // npos + 1 is 0
        for (AssetToPack& asset : layer) {
            asset.name = place + asset.name;
            // The name has its place in front by now, so assets are compared as they will be
            // packed. Only earlier layers are in the list yet, so assets of the same folder don't
            // replace each other here.
            std::erase_if(assets, [&](const AssetToPack& below) { return below.name == asset.name && below.type == asset.type; });
        }
        std::ranges::move(layer, std::back_inserter(assets));
    }
    WriteBundle(file, std::move(assets));
}

// A bundle names the bundles that it refers to in its file "bundle.needs".
static void AddNeeds(const std::filesystem::path& folder, const std::string& name, std::set<std::string>& needs) {
    // A bundle without this file needs no others. The names are separated by spaces or line
    // breaks.
    std::istringstream names(ContentBundle::Open(folder / name)->Read("bundle", "needs").value_or(""));
    for (std::string needed; names >> needed;) {
        if (!exists(folder / needed)) throw ContentError(name + "/bundle.needs: there is no bundle " + needed);
        // Only a name that is new to the set is followed further, which ends the recursion when
        // bundles need each other. If a needs b and b needs a, starting from a adds b, then a, and
        // then finds b already there.
        if (needs.insert(needed).second) AddNeeds(folder, needed, needs);
    }
}

// Lists for each bundle its hash and all that it needs, directly or through others. The sizes go
// into a plain JSON file beside the manifest, which is itself packed as a bundle with a single
// asset.
static void WriteManifest(const std::string& file, const std::string& resources, const std::string& folder, const Arguments& names) {
    ContentManifest manifest{.bundles = {}, .resources = ContentBundle::Open(resources)->Hash()};
    auto sizes = nlohmann::json::object();  // for the progress of a download
    for (const std::string& name : names) {
        std::set<std::string> needs;
        AddNeeds(folder, name, needs);
        needs.erase(name);  // two bundles may need each other
        manifest.bundles.push_back({name, ContentBundle::Open(std::filesystem::path(folder) / name)->Hash(), {needs.begin(), needs.end()}});
        sizes[name]["size"] = std::filesystem::file_size(std::filesystem::path(folder) / name);
    }
    // Makes the manifest independent of the order of the names on the command line. The needs are
    // in order already, since they come from a set.
    std::ranges::sort(manifest.bundles, {}, &ContentManifest::Bundle::name);
    WriteWholeFile(file + ".json", sizes.dump(1));
    WriteBundle(file, {{"manifest", "json", manifest.Json()}});
}

int main(int count, char** values) {
    Arguments all(values + 1, values + count);
    Edition edition;
    // Needs at least one word after the edition's two names; otherwise nothing is taken off and
    // "--edition" ends up as an unknown command.
    if (all.size() > 3 && all[0] == "--edition") {
        edition = {all[1], all[2]};
        all.erase(all.begin(), all.begin() + 3);
    }
    // Each command takes at least two arguments, so with fewer than three words the command stays
    // empty and the usage is shown. This also makes all[1] and all[2] below valid; manifest reads
    // one more and checks for it itself.
    const std::string command = all.size() < 3 ? "" : all[0];
    try {
        if (command == "sprites")
            SpriteCollection(all[1]).Write(all[2], std::filesystem::path(all[1]).filename());
        else if (command == "sheet")
            SpriteCollection(all[1]).WriteContactSheet(all[2]);
        else if (command == "bundle")
            Pack(all[1], {all.begin() + 2, all.end()}, Subfolders::LeaveOut, edition);
        else if (command == "resources")
            Pack(all[1], {all.begin() + 2, all.end()}, Subfolders::Include, edition);
        else if (command == "manifest" && all.size() > 3)
            WriteManifest(all[1], all[2], all[3], {all.begin() + 4, all.end()});
        else {
            std::cerr << usage;
            // 2 stands for a wrong command line, 1 for work that failed.
            return 2;
        }
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 1;
    }
}
