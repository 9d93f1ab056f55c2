#include "engine/data/ContentCheck.h"

#include <algorithm>

#include "engine/content/Assets.h"
#include "engine/content/ContentBundle.h"
#include "engine/content/ContentManifest.h"
#include "engine/content/Resources.h"
#include "engine/data/Templates.h"
#include "engine/device/Log.h"
#include "engine/objects/Frame.h"
#include "engine/objects/Scenes.h"

namespace {
std::vector<std::string> OpenAllBundles(const std::filesystem::path& folder) {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {  // such as "Linux", with the manifest "Linux/Linux"
        const std::string platform = entry.path().filename();
        const std::filesystem::path manifest = entry.path() / platform;
        if (!std::filesystem::is_regular_file(manifest)) continue;
        for (const auto& bundle : ContentManifest::Read(manifest).bundles) {
            Assets::Open(bundle.name, ContentBundle::Open(entry.path() / bundle.name));
            names.push_back(bundle.name);
        }
    }
    return names;
}

void CheckScene(const std::string& name) {
    const auto found = Assets::Read(name, "scene");
    Scenes::MakingTemplate making;  // so that nothing wakes
    const Log::Place place(found->file);
    for (const auto& root : Templates::Build(found->file, found->bytes)) {
        for (const auto& component : root->GetBelow<Component>(HiddenToo)) component->CheckContent();
        root->Destroy();  // only the scene: templates stay loaded, because others are made from them
    }
}

void CheckTemplate(const std::string& name) {
    const Log::Place place(name + ".template");
    if (const auto object = Templates::Load(name))
        for (const auto& component : object->GetBelow<Component>(HiddenToo)) component->CheckContent();
}
}

bool CheckAllContent(const std::filesystem::path& contentFolder, const std::function<void()>& gamesChecks) {
    const Log::Record record;
    try {
        const auto bundles = OpenAllBundles(contentFolder);
        for (const std::string& name : Resources::Paths("", "template")) CheckTemplate(name);
        for (const std::string& name : Resources::Paths("", "scene")) CheckScene(name);
        for (const std::string& bundle : bundles) {
            for (const std::string& name : Assets::Names(bundle, "template")) CheckTemplate(bundle + ":" + name);
            for (const std::string& name : Assets::Names(bundle, "scene")) CheckScene(bundle + ":" + name);
        }
        if (gamesChecks) gamesChecks();
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
    Frame::DestroyEverything();
    return std::ranges::all_of(record.Lines(), [](const Log::Line& line) { return line.level == Log::Level::Info; });
}
