/*
 * Checks how packed content is found, opened, read and closed again, and how texts, patterns,
 * special objects and levels are made from it. The fixture packs a small set of bundles into a
 * temporary folder, some of them faulty on purpose, and points ContentBundleManager there. A test
 * has to initialize the manager, which reads the manifest, before it can load anything. Loads are
 * tasks that end in a later frame, so the tests step frames until the result is there. Texts come
 * in layers from bundle, installed folder and server, where a later layer replaces single keys of
 * an earlier one.
 */
#include "engine/content/Assets.h"
#include "engine/content/BundleWriter.h"
#include "engine/content/ContentManifest.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/UnexpectedErrors.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/drawing/scene/MeshRenderer.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Scenes.h"
#include "game/link/bundles/ContentBundleManager.h"
#include "game/link/texts/Localizer.h"
#include "game/vehicles/looks/BodykitController.h"
#include "game/vehicles/looks/Pattern.h"
#include "game/vehicles/looks/PatternEntity.h"
#include "game/vehicles/looks/SpecialObject.h"
#include "harness/TemporaryFolder.h"
#include "tests/game/link/TestServer.h"

using ContentBundles::ContentBundleManager;
using Lang = Localizer::LocalizationLanguage;

namespace {
// A small game's content, packed into a folder of its own.
struct Content : TestServer {
    // Must be declared before folder, which refers to its path, since members are initialized in
    // the order of their declaration.
    const TemporaryFolder own;
    const std::filesystem::path& folder = own.path;

    Content() {
        // Writes one bundle and returns its hash. The parent folder is created first, because
        // names such as "common/localization" contain one.
        const auto pack = [&](const std::string& name, std::vector<AssetToPack> assets) {
            std::filesystem::create_directories((folder / "Linux" / name).parent_path());
            return WriteBundle(folder / "Linux" / name, std::move(assets));
        };
        ContentManifest manifest;
        // The bundle is packed before it is listed, since the list names its hash. The second
        // argument holds the bundles that it needs to be opened along with it.
        const auto add = [&](const std::string& name, std::vector<std::string> needs, std::vector<AssetToPack> assets) {
            manifest.bundles.push_back({name, pack(name, std::move(assets)), std::move(needs)});
        };
        // In the file, the text has a single backslash, which stands for a line break, and %%0
        // marks the place of the first argument.
        add("common/localization", {},
            {{"English", "txt", "hello = Hello, %%0!\\How are you?\nbye=Bye\n"}, {"German", "txt", "bye = Auf bald"}});
        add("drovane/parts", {}, {{"Wheel", "template", "Wheel\n"}});
        add("drovane/vehicles", {"drovane/parts"}, {{"Tank", "template", "Tank\n    Left : Wheel\n"}});
        add("drovane/vehicleshangar", {}, {{"Tank", "template", "Toy\n"}});
        // Just the first of these three counts as a pattern: "Pattern" has no id in its name, and
        // Pattern_8 holds a list where an object is expected.
        add("drovane/patterns", {},
            {{"Pattern_7", "json", R"({"texturePath": "Stripes", "scale": [2, 3], "scales": {"4": [1, 1]}})"},
             {"Pattern", "json", "{}"},
             {"Pattern_8", "json", "[5]"}});
        // The key "3" is the id of a vehicle. Odd names a parentType that doesn't exist, to see
        // that it is refused.
        add("drovane/specialobjects", {},
            {{"SpecialObjectsSettings", "json", R"({"3": [{"bundleName": "Tree", "parentType": "Turret",
            "activationType": "OfferCheckboxes", "activationKey": "isNewYear"}]})"},
             {"Odd", "json", R"({"3": [{"parentType": "Roof"}]})"}});
        add("drovane/valley", {}, {{"Valley", "scene", "Hill\nRiver\n"}, {"Garbled", "scene", "Hill at=[\n"}});
        manifest.bundles.push_back({"lost", {}, {}});  // listed, but it has no file
        // The manifest comes last, when the hashes of all the bundles are known. It is itself a
        // bundle, at Linux/Linux.
        pack("Linux", {{"manifest", "json", manifest.Json()}});
        ContentBundleManager::SetSourceContentBundleDirectory(folder);
        Log::MayTell({"'Pattern' doesn't end in an id", "Pattern_8: expected {...}"});
    }

    // Steps frames until the task ends. A task must still be running when the call returns, even
    // if it is going to fail, so that callers can count on the result coming later.
    template <class T>
    T Wait(Task<T> task) {
        EXPECT_TRUE(task.Running()) << "it ended inside the call";
        EXPECT_TRUE(Await([&] { return !task.Running(); }));
        return task.Result();
    }
};
}

TEST_F(Content, ComesWithAllThatItNeeds) {
    // Without a manifest no bundle can be found, so the load ends with none and an error instead
    // of waiting for one.
    EXPECT_FALSE(Wait(ContentBundleManager::LoadTemplateAsync("drovane/vehicles", "Tank")));
    EXPECT_TRUE(log.Has(Log::Level::Error, "Please initialize ContentBundleManifest"));
    ASSERT_TRUE(Wait(ContentBundleManager::Initialize()));

    // "drovane/veh" stands for the first bundle in the list that begins with it: vehicles, not vehicleshangar. Two requests at once
    // open it once.
    const auto second = ContentBundleManager::LoadTemplateAsync("drovane/vehicles", "Tank");
    const auto tank = Wait(ContentBundleManager::LoadTemplateAsync("drovane/veh", "Tank"));
    ASSERT_TRUE(tank);
    // The wheel's template lies in drovane/parts, which was opened only because the vehicles need
    // it.
    EXPECT_TRUE(tank->Child("Left"));
    ASSERT_TRUE(Await([&] { return !second.Running(); }));
    // Both requests give the very same template, not two that are alike.
    EXPECT_EQ(second.Result(), tank);
    EXPECT_TRUE(ContentBundleManager::IsContentBundleDownloaded("drovane/parts"));

    // The bundle was requested twice, so it closes when it has been given back twice.
    ContentBundleManager::UnloadContentBundle("drovane/vehicles");
    EXPECT_TRUE(Assets::Has("drovane/parts:Wheel", "template"));
    ContentBundleManager::UnloadContentBundle("drovane/vehicles");
    // Closing the vehicles closes the parts that came with them, too.
    EXPECT_FALSE(Assets::Has("drovane/parts:Wheel", "template"));

    // What can't be loaded is none, at each attempt.
    for (int i = 0; i < 2; ++i) EXPECT_FALSE(Wait(ContentBundleManager::LoadTemplateAsync("lost", "Tank")));
    // Three ways to fail: "lost" is listed but has no file, "nowhere" begins no name in the list,
    // and the last bundle opens but doesn't hold the text.
    EXPECT_FALSE(Wait(ContentBundleManager::LoadTemplateAsync("nowhere", "Tank")));
    EXPECT_FALSE(Wait(ContentBundleManager::LoadTextAsync("common/localization", "French")));
    for (const char* error :
         {"Failed downloading bundle lost", "No assets bundle found with name starts with 'nowhere'", "holds no French.txt"})
        EXPECT_TRUE(log.Has(Log::Level::Error, error)) << error;
}

TEST_F(Content, HoldsRecordsAndScenes) {
    ASSERT_TRUE(Wait(ContentBundleManager::Initialize()));
    // The short name is enough here, as the folder "drovane/" is added to it. The list leaves out
    // the records that can't be read.
    const auto patterns = Wait(ContentBundleManager::LoadAllGameAssetsAsync<PatternEntity>("patterns"));
    ASSERT_EQ(patterns.size(), 1u);
    // The id isn't in the record's text. It comes from the asset's name, Pattern_7.
    EXPECT_EQ(patterns[0]->Id, 7);
    EXPECT_EQ(patterns[0]->texturePath, "Stripes");
    // The scale depends on the vehicle: only the fourth has one of its own.
    EXPECT_EQ(Pattern(patterns[0]).GetScale(3), Vec2(2, 3));
    EXPECT_EQ(Pattern(patterns[0]).GetScale(4), Vec2(1, 1));

    const auto special = Wait(ContentBundleManager::LoadGameAssetAsync<SpecialObjectsSettings>("specialobjects", "SpecialObjectsSettings"));
    ASSERT_TRUE(special);
    const SpecialObject& tree = special->objectsToVehicles.at(3).at(0);
    EXPECT_EQ(tree.parentType, SpecialObject::ParentType::Turret);
    EXPECT_FALSE(tree.IsEnabled());
    // The checkbox is looked up at each call, so a record that is already loaded follows a later
    // change.
    GameData::offerCheckboxes["isNewYear"] = true;
    EXPECT_TRUE(tree.IsEnabled());
    // One unknown word makes the whole record fail, rather than leaving a special object with a
    // made-up parent.
    EXPECT_FALSE(SpecialObjectsSettings::Load("drovane/specialobjects:Odd"));
    EXPECT_TRUE(log.Has(Log::Level::Error, "'Roof' is no parentType"));

    // Stands for the scene before. It must be gone once the level is loaded.
    SceneObject::Create("Old");
    ASSERT_TRUE(Wait(ContentBundleManager::LoadLevelAsync("drovane/valley", "Valley")));
    EXPECT_EQ(Scenes::ActiveName(), "Valley");
    EXPECT_TRUE(Scenes::Find("River"));
    EXPECT_FALSE(Scenes::Find("Old"));
    // A level that isn't in the bundle is noticed before the scene changes, so Valley stays
    // active.
    EXPECT_FALSE(Wait(ContentBundleManager::LoadLevelAsync("drovane/valley", "Peak")));
    EXPECT_EQ(Scenes::ActiveName(), "Valley");
    EXPECT_FALSE(Wait(ContentBundleManager::LoadLevelAsync("drovane/valley", "Garbled")));
    for (const char* error : {"holds no Peak.scene", "Garbled.scene:2"}) EXPECT_TRUE(log.Has(Log::Level::Error, error)) << error;
}

TEST_F(Content, PaintsAVehicleAndTakesThePaintOff) {
    ASSERT_TRUE(Wait(ContentBundleManager::Initialize()));
    // Pattern_7 is the only record that loads, so it is the first of the list. The looks find it
    // by its id in both of these tables.
    GameData::patternEntities[7] = Wait(ContentBundleManager::LoadAllGameAssetsAsync<PatternEntity>("patterns")).at(0);
    GameData::patternTextureParams[7] = Shared<Pattern>::Make(GameData::patternEntities[7]);
    const auto tank = SceneObject::Create("Tank");
    const auto hull = tank->Add<MeshRenderer>();
    const auto plain = Shared<Material>::Make("Camouflaged");
    hull->sharedMaterials = {plain};
    const auto looks = tank->Add<BodykitController>();
    // Vehicle 4 has a scale of its own in the pattern, which tells it apart from the general one
    // below.
    looks->VehicleId = 4;
    // Comes after the hull got its material and before any paint, so that the plain look is what
    // counts as the default.
    looks->RefreshDefaultMaterials();

    looks->DrawCamouflage(7);
    // The paint arrives some frames later. Until then the hull keeps its plain material.
    ASSERT_TRUE(Await([&] { return hull->sharedMaterials[0] != plain; }));
    // The picture isn't packed, but it would be read only for drawing.
    EXPECT_EQ(hull->sharedMaterials[0]->Texture("_MaskTex")->name, "drovane/patterns:Stripes");
    // The scale listed for vehicle 4, not the general 2, 3.
    EXPECT_EQ(hull->sharedMaterials[0]->TextureScale("_MaskTex"), Vec2(1, 1));
    // An id of 0 takes the paint off.
    looks->DrawCamouflage(0);
    EXPECT_FALSE(hull->sharedMaterials[0]->Texture("_MaskTex"));
    // The plain material may be shared, so the paint must go onto a copy. Otherwise everything
    // that uses the material would change its look.
    EXPECT_FALSE(plain->Texture("_MaskTex"));
}

TEST_F(Content, TextsFollowTheLanguageAndTheServer) {
    EXPECT_EQ(Localizer::GetText("bye"), "");
    EXPECT_TRUE(log.Has(Log::Level::Error, "Localization is not loaded. Trying to get value for key 'bye'"));
    ASSERT_TRUE(Wait(ContentBundleManager::Initialize()));
    const auto localizer = SceneObject::Create("Texts")->Add<Localizer>();
    ASSERT_TRUE(Await([] { return Localizer::Loaded(); }));
    Localizer::Language(Lang::English);
    // Changing the language only starts the loading, so the text has to be awaited.
    ASSERT_TRUE(Await([] { return Localizer::GetText("bye") == "Bye"; }));
    EXPECT_EQ(Localizer::GetText("hello", {"Ann"}), "Hello, Ann!\nHow are you?");
    // Without an argument, the mark stays in the text as it is.
    EXPECT_EQ(Localizer::GetText("hello"), "Hello, %%0!\nHow are you?");

    // The edition's texts lie on top: first the installed ones, then the game server's.
    Device::ContentFolder(folder);
    ASSERT_EQ(Files::Write(folder / "texts/de.json", R"({"bye": "Adieu", "car": "Wagen"})"), "");
    // The stamp becomes part of the address that is asked: /translations/5/client.de.json.
    GameData::localizationStamp = "5";
    answers["/translations/5/client.de.json"] = {R"({"bye": " Bis\\dann ", "more": 7})"};
    Localizer::Language(Lang::German);
    EXPECT_EQ(Localizer::GetText("bye"), "Bye");  // until the new ones are there
    // The server alone has this key, so once it is there, the last layer has been laid on top.
    ASSERT_TRUE(Await([] { return Localizer::ContainsKey("more"); }));
    // The bundle says "Auf bald", the installed file "Adieu" and the server " Bis\dann ". The last
    // one wins, without the spaces around it and with the backslash as a line break.
    EXPECT_EQ(Localizer::GetText("bye"), "Bis\ndann");
    // The server doesn't mention this key, so the installed text shows through.
    EXPECT_EQ(Localizer::GetText("car"), "Wagen");

    // A language without texts of its own shows English ones. A broken file from the server changes nothing.
    answers["/translations/5/client.fr.json"] = {R"({"bye": )"};
    Localizer::Language(Lang::French);
    Log::MayTell({"There is no font", "holds no French.txt"});
    // The error marks the moment when the server's answer has been dealt with. An earlier check
    // could pass before the broken file had arrived.
    ASSERT_TRUE(Await([&] { return log.Has(Log::Level::Error, "Can't decode server localization"); }));
    EXPECT_EQ(Localizer::GetText("bye"), "Bye");

    // The next loading scene brings another Localizer, which removes itself. The first one stays.
    const auto other = SceneObject::Create("More texts")->Add<Localizer>();
    StepFrame();
    EXPECT_FALSE(other);
    EXPECT_EQ(Localizer::instance, localizer);
}

TEST_F(Content, TextFilesForgiveMistakes) {
    // A second "=" ends a text. If two lines have the same key, the first one counts.
    Localizer::Read("# note\n //# =\nx\nkey =  one = two \r\nkey = three\nx\r\nempty=\n=no key", "English");
    // Spaces around key and text are cut off, as is everything from the second "=".
    EXPECT_EQ(Localizer::GetText("key"), "one");
    EXPECT_TRUE(log.Has(Log::Level::Error, "Localization key key already exists in file English.txt"));
    // A line without "=" is reported and skipped, and the lines after it are still read.
    EXPECT_TRUE(log.Has(Log::Level::Info, "Localization loading error (English): line = x"));
    EXPECT_EQ(Localizer::GetText("empty"), "");
    // An empty text counts as a missing one, so asking for it is reported as an error.
    EXPECT_TRUE(log.Has(Log::Level::Error, "key 'empty' not found"));
}
