#include <gtest/gtest.h>

#include <fstream>

#include "engine/content/BundleWriter.h"
#include "engine/content/ContentBundle.h"
#include "engine/content/ContentManifest.h"
#include "engine/content/Resources.h"
#include "harness/TemporaryFolder.h"

namespace fs = std::filesystem;

class Bundles : public testing::Test {
protected:
    const TemporaryFolder own;
    const fs::path& folder = own.path;
    fs::path file = folder / "vehicles";
    const std::vector<AssetToPack> assets = {{"Tank", "template", "hull"},
                                             {"English", "txt", "lblFire = Fire!"},
                                             {"Tank", "png", std::string("\0\n\xff", 3)},
                                             {"Empty", "txt", ""}};

    std::string Bytes() {
        std::ifstream in(file, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }
};

TEST_F(Bundles, GiveBackWhatWasPacked) {
    const ContentHash hash = WriteBundle(file, assets);
    const auto bundle = ContentBundle::Open(file);
    EXPECT_EQ(bundle->Hash(), hash);
    for (const AssetToPack& asset : assets) EXPECT_EQ(bundle->Read(asset.name, asset.type), asset.bytes) << asset.name;
    EXPECT_EQ(bundle->AssetsOfType("txt").size(), 2u);
    for (const char* missing : {"english", "../vehicles", "/etc/passwd", ""}) EXPECT_FALSE(bundle->Read(missing, "txt")) << missing;

    WriteBundle(folder / "again", {assets.rbegin(), assets.rend()});
    EXPECT_EQ(ContentBundle::Open(folder / "again")->Hash(), hash) << "the same content in another order";
    EXPECT_THROW(WriteBundle(file, {{"Tank", "png", "a"}, {"Tank", "png", "b"}}), ContentError) << "two of one name and type";
}

TEST_F(Bundles, ADamagedByteIsNeverReadAsContent) {
    WriteBundle(file, assets);
    const std::string whole = Bytes();
    const auto readAll = [&](const std::string& bytes) {
        WriteWholeFile(file, bytes);
        const auto bundle = ContentBundle::Open(file);
        for (const AssetToPack& asset : assets) EXPECT_EQ(bundle->Read(asset.name, asset.type), asset.bytes);
    };
    const auto expectError = [&](const std::string& bytes, size_t at) {
        try {
            readAll(bytes);
            ADD_FAILURE() << "byte " << at << " was damaged unnoticed";
        } catch (const ContentError& error) {
            EXPECT_NE(std::string(error.what()).find(file), std::string::npos) << error.what();
        }
    };
    for (size_t i = 0; i < whole.size(); ++i) {
        std::string damaged = whole;
        damaged[i] = char(damaged[i] ^ 4);
        expectError(damaged, i);
        expectError(whole.substr(0, i), i);
    }
    readAll(whole);
}

TEST_F(Bundles, OneDamagedAssetLeavesTheOthersReadable) {
    WriteBundle(file, assets);
    std::string bytes = Bytes();
    bytes[bytes.find("lblFire")] = 'L';
    WriteWholeFile(file, bytes);
    const auto bundle = ContentBundle::Open(file);
    EXPECT_THROW(bundle->Read("English", "txt"), ContentError);
    EXPECT_EQ(bundle->Read("Tank", "template"), "hull");
}

TEST_F(Bundles, ReadersKeepTheBundleThatTheyOpened) {
    WriteBundle(file, assets);
    auto opening = ContentBundle::OpenInBackground(file);
    const auto bundle = opening.Take();
    WriteBundle(file, {{"Other", "txt", "packed anew while the game runs"}});
    EXPECT_EQ(bundle->Read("Tank", "template"), "hull");

    auto missing = ContentBundle::OpenInBackground(folder / "missing");
    EXPECT_THROW(missing.Take(), ContentError);
}

TEST(Manifest, FindsItsBundlesAndTakesNoNameThatLeadsElsewhere) {
    const ContentManifest manifest{
        {{"drovane/vehicleshangar", {1, 2}, {"common/other"}}, {"drovane/vehicles.high", {}, {}}, {"drovane/vehicles", {}, {}}}};
    const ContentManifest read = ContentManifest::Parse(manifest.Json());
    EXPECT_EQ(read.bundles[0].name, "drovane/vehicles") << "sorted, so that a search by the beginning of a name finds the shortest first";
    EXPECT_EQ(read.Find("drovane/vehicleshangar")->hash, (ContentHash{1, 2}));
    EXPECT_EQ(read.Find("drovane/vehicleshangar")->needs, std::vector<std::string>{"common/other"});
    EXPECT_EQ(read.NamesWithVariant(), std::vector<std::string>{"drovane/vehicles.high"});

    for (const char* name : {"../settings", "/etc/passwd", "a/../../b", "", "a\\\\b" /* in JSON: a\b */})
        EXPECT_THROW(ContentManifest::Parse(R"({"bundles":[{"name":")" + std::string(name) +
                                            R"(","hash":"00000000000000000000000000000000","needs":[]}]})"),
                     ContentError)
            << name;
    for (const char* text : {"", "[]", "{}", R"({"bundles":[{"name":"a","hash":"12","needs":[]}]})", R"({"bundles":[{"name":5}]})"})
        EXPECT_THROW(ContentManifest::Parse(text), ContentError) << text;
}
