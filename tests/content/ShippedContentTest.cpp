#include <gtest/gtest.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <fstream>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/content/ContentBundle.h"
#include "engine/content/ContentManifest.h"
#include "engine/content/Resources.h"

// The content as it is packed for players.
class ShippedContent : public testing::Test {
protected:
    ShippedContent() { Resources::Open(PACKED_CONTENT "/resources"); }

    static nlohmann::json Catalogue(const std::string& name) {
        std::ifstream in(PACKED_CONTENT "/catalogues/" + name + ".json");
        return nlohmann::json::parse(in, nullptr, /*allow_exceptions=*/true, /*ignore_comments=*/true).at(name);
    }
};

TEST_F(ShippedContent, HasLooksForEveryCamouflageOnSale) {
    const auto patterns = ContentBundle::Open(PACKED_CONTENT "/" PLATFORM "/drovane/patterns");
    std::set<std::string> ids;
    for (const auto& look : patterns->AssetsOfType("json")) {
        ids.insert(look.name.substr(look.name.find_last_of('_') + 1));
        const std::string mask = nlohmann::json::parse(patterns->Read(look)).at("texturePath");
        EXPECT_TRUE(patterns->Find(mask, "png")) << look.name;
    }
    for (const auto& entry : Catalogue("camouflages"))
        if (entry.value("released", true)) EXPECT_TRUE(ids.contains(entry.at("id").dump())) << entry;
}

TEST_F(ShippedContent, SoundsNeitherClipNorClick) {
    const auto names = Resources::Paths("Sounds/", "ogg");
    EXPECT_GT(names.size(), 30u);
    for (const std::string& name : names) {
        const std::string bytes = Resources::Read(name, "ogg").value();
        // 1. Decode the left channel.
        struct Cursor {
            const std::string& bytes;
            size_t at = 0;
        } cursor{bytes};
        const auto read = [](void* into, size_t size, size_t count, void* from) {
            auto& [all, at] = *static_cast<Cursor*>(from);
            const size_t length = std::min(size * count, all.size() - at);
            std::memcpy(into, all.data() + at, length);
            at += length;
            return length / size;
        };
        OggVorbis_File file;
        ASSERT_EQ(ov_open_callbacks(&cursor, &file, nullptr, 0, {read, nullptr, nullptr, nullptr}), 0) << name;
        std::vector<float> samples;
        float** channels = nullptr;
        int section = 0;
        for (long got; (got = ov_read_float(&file, &channels, 4096, &section)) > 0;)
            samples.insert(samples.end(), channels[0], channels[0] + got);
        ov_clear(&file);
        ASSERT_GT(samples.size(), 4000u) << name;

        // 2. Find its peak, its mean, and how sharply the wave bends at each sample. Where a loop goes from its end back to its beginning,
        // it must bend no more sharply than elsewhere.
        double peak = 0, sum = 0;
        std::vector<float> bends;
        const auto bendAt = [&](size_t i) {
            const size_t n = samples.size();
            return std::abs(samples[(i + 1) % n] - 2 * samples[i] + samples[(i + n - 1) % n]);
        };
        for (size_t i = 0; i < samples.size(); ++i) {
            peak = std::max(peak, std::abs(double(samples[i])));
            sum += samples[i];
            bends.push_back(bendAt(i));
        }
        EXPECT_LT(peak, 1) << name << " clips";
        EXPECT_GT(peak, 0.02) << name << " is silent";
        EXPECT_LT(std::abs(sum / double(samples.size())), 0.002) << name << " isn't centred: it clicks as it begins and ends";
        const float seam = std::max(bends.front(), bends.back());
        const float sharpest = *std::ranges::max_element(bends.begin() + 1, bends.end() - 1);
        EXPECT_LE(seam, std::max(0.005f, 1.2f * sharpest)) << name;  // the compression sharpens it a little
    }
}

TEST_F(ShippedContent, EveryListedBundleIsThereAndWhole) {
    const std::string folder = PACKED_CONTENT "/" PLATFORM "/";
    // The bundle with the manifest is named after the platform, like the folder.
    const auto manifest = ContentManifest::Parse(ContentBundle::Open(folder + PLATFORM)->Read("manifest", "json").value());
    for (const auto& listed : manifest.bundles) {
        const auto bundle = ContentBundle::Open(folder + listed.name);
        EXPECT_EQ(bundle->Hash(), listed.hash) << listed.name;
        for (const auto& asset : bundle->Assets()) EXPECT_NO_THROW(bundle->Read(asset));
    }
}
