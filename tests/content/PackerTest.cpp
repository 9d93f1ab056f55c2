#include <gtest/gtest.h>
#include <sys/wait.h>

#include <array>
#include <fstream>
#include <map>

#define STB_IMAGE_STATIC
#define STB_IMAGE_IMPLEMENTATION
#include <stb_image.h>

#include "engine/content/BundleWriter.h"
#include "engine/content/ContentBundle.h"
#include "engine/content/ContentManifest.h"
#include "engine/content/SpriteTable.h"
#include "harness/TemporaryFolder.h"

namespace fs = std::filesystem;

class Packer : public testing::Test {
protected:
    const TemporaryFolder own;
    const fs::path& folder = own.path;

    void Svg(const std::string& name, int width, int height, const std::string& attributes, const std::string& drawing) {
        WriteWholeFile(folder / name, "<svg xmlns='http://www.w3.org/2000/svg' width='" + std::to_string(width) + "' height='" +
                                          std::to_string(height) + "' " + attributes + ">\n" + drawing + "\n</svg>\n");
    }

    int Run(const std::string& arguments) {
        const int status = std::system((PACKER " " + arguments + " 2>" + (folder / "errors").string()).c_str());
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

    std::string Text(const fs::path& file) {
        std::ifstream in(file, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }
};

struct Pixels {
    int width = 0, height = 0;
    std::unique_ptr<stbi_uc, void (*)(void*)> bytes;

    explicit Pixels(const fs::path& file) : bytes(stbi_load(file.c_str(), &width, &height, nullptr, 4), stbi_image_free) {}
    std::array<int, 4> At(int x, int y) const {
        const stbi_uc* p = bytes.get() + (y * width + x) * 4;
        return {p[0], p[1], p[2], p[3]};
    }
};

TEST_F(Packer, SpritesLieApartWithTheirOwnColourRoundThem) {
    const std::string fill = "<rect width='100%' height='100%' fill='";
    Svg("sprites/red.svg", 40, 20, "data-borders='6 4 2 8' data-anchor='0 1'", fill + "#FF0000'/>");
    Svg("sprites/green.svg", 14, 90, "data-borders='5'", fill + "#00FF00'/>");
    Svg("sprites/glass.svg", 30, 30, "", fill + "#0000FF' fill-opacity='.5'/>");
    WriteWholeFile(folder / "sprites/variants.txt", "# comment\nwhite = red #FF0000>#FFFFFF\n");
    ASSERT_EQ(Run("sprites " + (folder / "sprites").string() + " " + folder.string()), 0) << Text(folder / "errors");

    const SpriteTable table = SpriteTable::Parse(Text(folder / "sprites.sprites"));
    // Colours are multiplied with their opacity.
    const std::map<std::string, std::array<int, 4>> colours = {
        {"red", {255, 0, 0, 255}}, {"green", {0, 255, 0, 255}}, {"glass", {0, 0, 128, 128}}, {"white", {255, 255, 255, 255}}};
    ASSERT_EQ(table.sprites.size(), colours.size());
    for (int scale : {1, 2}) {
        const Pixels picture(folder / (std::to_string(scale) + "x") / "sprites.png");
        ASSERT_TRUE(picture.bytes);
        for (const SpriteTable::Sprite& sprite : table.sprites) {
            const float left = sprite.textureLow.x * picture.width, right = sprite.textureHigh.x * picture.width;
            const float top = sprite.textureHigh.y * picture.height, bottom = sprite.textureLow.y * picture.height;
            // In the picture "2x" a pixel is a unit of the interface, in "1x" it is two.
            EXPECT_NEAR(right - left, sprite.size.x * scale / 2, 0.01f) << sprite.name;
            EXPECT_NEAR(bottom - top, sprite.size.y * scale / 2, 0.01f) << sprite.name;
            // One pixel more on each side: what smooth sampling reaches at the sprite's edge.
            for (int x = int(std::lround(left)) - 1; x <= std::lround(right); ++x)
                for (int y = int(std::lround(top)) - 1; y <= std::lround(bottom); ++y)
                    ASSERT_EQ(picture.At(x, y), colours.at(sprite.name)) << sprite.name << " at " << scale << "x, " << x << ' ' << y;
        }
    }
    const SpriteTable::Sprite& red = *table.Find("red");
    EXPECT_EQ(red.anchor, (Vec2{0, 1}));
    EXPECT_EQ((std::array{red.left, red.right, red.bottom, red.top}), (std::array{6.f, 4.f, 2.f, 8.f}));
    EXPECT_EQ(table.Find("green")->top, 5);
    EXPECT_EQ(table.Find("blue"), nullptr);
}

TEST_F(Packer, ManifestListsWhatABundleNeedsThroughOthers) {
    WriteWholeFile(folder / "maps/bundle.needs", "vehicles\n");
    WriteWholeFile(folder / "vehicles/bundle.needs", "shells maps\n");
    WriteWholeFile(folder / "shells/shell.txt", "sound = bang");
    const std::string into = (folder / "packed").string();
    for (const std::string name : {"maps", "vehicles", "shells"})
        ASSERT_EQ(Run("bundle " + into + "/" + name + " " + (folder / name).string()), 0);
    const std::string resources = into + "/shells";  // any bundle will do: the manifest only names its hash
    ASSERT_EQ(Run("manifest " + into + "/Linux " + resources + " " + into + " vehicles maps shells"), 0) << Text(folder / "errors");

    const auto manifest = ContentManifest::Parse(ContentBundle::Open(into + "/Linux")->Read("manifest", "json").value());
    EXPECT_EQ(manifest.Find("maps")->needs, (std::vector<std::string>{"shells", "vehicles"})) << "and not itself, which vehicles need";
    EXPECT_EQ(manifest.Find("shells")->hash, ContentBundle::Open(into + "/shells")->Hash());
    EXPECT_EQ(manifest.resources, ContentBundle::Open(resources)->Hash());
}

TEST_F(Packer, TellsAuthorsWhereTheirMistakeIs) {
    const std::string drawing = "<rect width='4' height='4'/>";
    Svg("odd/odd.svg", 41, 20, "", drawing);
    Svg("anchor/a.svg", 40, 20, "data-anchor='left'", drawing);
    Svg("borders/a.svg", 40, 20, "data-borders='30'", drawing);
    Svg("broken/a.svg", 40, 20, "", "<rect>");
    Svg("variants/a.svg", 40, 20, "", drawing);
    WriteWholeFile(folder / "variants/variants.txt", "\nb = a #123456>#FFFFFF\n");
    Svg("large/a.svg", 4000, 20, "", drawing);
    WriteWholeFile(folder / "json/a.json", "{\n\"a\": 1,\n}\n");
    WriteWholeFile(folder / "texts/English.txt", "# a = b = c\nlblFire = Fire!\nlblStop\nlblFire = 1 = 2\n");
    WriteWholeFile(folder / "scene/a.scene", "Menu : Page\n    Button : Item size=[1 2\n");

    struct {
        const char *command, *message;
    } const cases[] = {
        {"sprites odd", "odd.svg: expected an even width"},
        {"sprites anchor", "a.svg: expected data-anchor"},
        {"sprites borders", "a.svg: its borders"},
        {"sprites broken", "a.svg:3: "},
        {"sprites variants", "variants.txt:2: a.svg has no #123456"},
        {"sprites large", "large: its sprites don't fit"},
        {"bundle json", "a.json:3: "},
        {"bundle scene", "a.scene:3: "},
        {"bundle texts", "English.txt:3: expected key"},
        {"bundle texts", "English.txt:4: a text can't hold"},
        {"bundle texts", "English.txt:4: lblFire stands here"},
        {"bundle missing", "missing"},
    };
    for (const auto& [command, message] : cases) {
        const std::string what = command, source = (folder / what.substr(what.find(' ') + 1)).string(), into = (folder / "out").string();
        EXPECT_EQ(Run(what.starts_with("sprites") ? "sprites " + source + " " + into : "bundle " + into + " " + source), 1) << command;
        EXPECT_NE(Text(folder / "errors").find(message), std::string::npos) << command << " said: " << Text(folder / "errors");
    }
}
