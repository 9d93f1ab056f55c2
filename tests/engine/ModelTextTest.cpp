#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "engine/device/Log.h"
#include "engine/drawing/chip/MaterialText.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/models/Ground.h"
#include "engine/models/GroundHeights.h"
#include "engine/models/ModelText.h"

TEST(ModelText, EveryModelAndMaterialOfTheContentIsSound) {
    const Log::Record log;
    for (const auto& file : std::filesystem::recursive_directory_iterator("content")) {
        std::stringstream text;
        text << std::ifstream(file.path()).rdbuf();
        if (file.path().extension() == ".material") MaterialText::Read("material", text.str(), file.path());
        if (file.path().extension() != ".model") continue;
        for (const auto& piece : ModelText::Read(file.path().stem(), text.str(), file.path()))
            EXPECT_LT(piece.mesh->Indices().size() / 3, 50000u) << piece.mesh->name;
    }
    for (const auto& line : log.Lines()) ADD_FAILURE() << line.text;
}

TEST(ModelText, MistakesNameTheirLineAndLeaveTheRest) {
    const char* const mistakes[] = {
        "box size 1 2",
        "box size 1 2 nan",
        "prisn width 3",
        "box colour nonsense",
        "prism profile 0 1 3",
        "box size 1 1 1 bevle 3",
        "lathe rings 0 1 -1 2",
        "road points 0 0 1 1",
        "box 3",
        "island size 100 100",
        "sea",
        "lathe rings 0 1 1 1 sides 1e9",
        "ball detail 32 repeat 500 1 0 0 round 100",
        "mesh other like nothing",
    };
    for (const std::string mistake : mistakes) {
        const Log::Record log;
        const auto pieces = ModelText::Read("model", "box size 2 2 2\n" + mistake, "file.model");
        EXPECT_TRUE(log.Has(Log::Level::Error, "file.model:2")) << mistake;
        ASSERT_EQ(pieces.size(), 1u);
        EXPECT_EQ(pieces[0].mesh->Bounds(), Box::Around({}, {2, 2, 2})) << mistake;
    }
    EXPECT_EQ(ModelText::Read("model", "mesh m at 1 2 3\nbox", "").front().place, Vec3(1, 2, 3));
    EXPECT_EQ(ModelText::Read("model", "", "file.model").size(), 1u) << "an empty model has a stand-in";
}

TEST(ModelText, AMeshIsCopiedInOtherColours) {
    const auto pieces = ModelText::Read("house",
                                        "colour wall #FF0000\ncolour roof #00FF00\nmesh red\nbox colour wall\nbox at 0 1 0 colour roof\n"
                                        "mesh blue like red  wall #0000FF\nmesh last\nbox colour wall",
                                        "");
    ASSERT_EQ(pieces.size(), 3u);
    const auto first = [&](int piece) { return pieces[piece].mesh->Vertices().front().colour; };
    const auto last = [&](int piece) { return pieces[piece].mesh->Vertices().back().colour; };
    EXPECT_EQ(pieces[1].mesh->name, "house/blue");
    EXPECT_NE(first(1), first(0));
    EXPECT_EQ(last(1), last(0));
    EXPECT_EQ(first(2), first(0));
}

// A pane that is flush with a wall would flicker. So the later part is moved out a little: it is the one that shows, and no crack
// opens beside it.
TEST(ModelText, ALaterPartComesOutOfAnEarlierOnesPlane) {
    const struct {
        const char *place, *colour;
        float front;  // z of the pane's front, as written; the wall's front is at -1
        bool rises;   // it is moved a little out of the wall
    } cases[] = {
        {"0 0 -0.9", "#0000FF", -1, true},
        {"0 0 -0.9", "#FF0000", -1, false},  // as red as the wall, so nobody sees it
        {"5 0 -0.9", "#0000FF", -1, false},  // beside the wall
        {"0 0 -0.88", "#0000FF", -0.98f, false},
    };
    for (const auto& [place, colour, front, rises] : cases) {
        const std::string pane = std::string("box size 1 1 0.2  light 1  at ") + place + "  colour " + colour;
        const auto pieces = ModelText::Read("wall", "box size 4 4 2  light 1  colour #FF0000\n" + pane, "");
        const std::vector<Mesh::Vertex>& corners = pieces.front().mesh->Vertices();
        ASSERT_EQ(corners.size(), 48u);
        Box wall;
        for (const auto& corner : std::span(corners).first(24)) wall.Hold(corner.position);
        EXPECT_EQ(wall, Box::Around({}, {4, 4, 2})) << pane;
        for (const auto& corner : std::span(corners).last(24))
            if (const float z = corner.position.z; z < front + 0.1f) EXPECT_EQ(z < front - 0.003f, rises) << pane << ", " << z;
    }
}

// Edges that no other triangle shares in the opposite direction. There one could look through the surface.
static std::vector<Vec3> OpenEdges(const std::vector<ModelText::Piece>& pieces) {
    using Point = std::array<long, 3>;  // in eighths of a metre, so that corners that meet are equal
    std::map<std::pair<Point, Point>, int> edges;
    for (const auto& piece : pieces)
        for (size_t i = 0; i < piece.mesh->Indices().size(); i++) {
            const auto corner = [&](size_t index) {
                const Vec3 at = piece.mesh->Vertices()[piece.mesh->Indices()[index]].position * 8;
                return Point{std::lround(at.x), std::lround(at.y), std::lround(at.z)};
            };
            const Point from = corner(i), to = corner(i % 3 == 2 ? i - 2 : i + 1);
            if (from != to) edges[std::minmax(from, to)] += from < to ? 1 : -1;
        }
    std::vector<Vec3> open;
    for (const auto& [edge, balance] : edges)
        if (balance != 0) open.push_back(Vec3{float(edge.first[0]), float(edge.first[1]), float(edge.first[2])} / 8);
    return open;
}

TEST(ModelText, BallsAreClosedAndSoAreLandAndSeaTogether) {
    EXPECT_TRUE(OpenEdges(ModelText::Read("rock", "ball size 90 60 70 detail 5 lumps 0.2 craters 4", "")).empty());

    const auto isles = ModelText::Read("isles",
                                       "archipelago size 2400 cell 20\nisland size 300 200 height 90\n"
                                       "island at 200 0 50 size 260 260 hollow 0.7 floor -5\nmesh land\nland\nmesh sea\nsea",
                                       "");
    ASSERT_EQ(isles.size(), 2u);
    EXPECT_NEAR(isles[0].mesh->Bounds().max.y, 90, 25);
    EXPECT_EQ(isles[1].mesh->Bounds().Size().y, 0);
    for (Vec3 edge : OpenEdges(isles)) ASSERT_GT(std::max(std::abs(edge.x), std::abs(edge.z)), 1190) << "only the rim is open";
}

TEST(ModelText, GroundHasNoGapsAlongPaddiesStreamsAndItsRim) {
    const struct {
        const char* model;
        float open;  // metres from the middle; only further out may there be open edges
    } cases[] = {{"ground size 60 60 cell 3 tufts 0 terraces 1\nhill size 50 50 height 6", 29},
                 {"ground size 60 60 cell 3 tufts 0 rim 50 20\nroad width 8 depth 2 points -90 -20 0 0 40 50", 79}};
    for (const auto& [model, open] : cases)
        for (Vec3 edge : OpenEdges(ModelText::Read("ground", model, "")))
            ASSERT_GT(std::max(std::abs(edge.x), std::abs(edge.z)), open) << model;
}

TEST(ModelText, WaterStandsInPaddiesAndNotOnTheRoadBetweenThem) {
    const auto hill = ModelText::Read("hill", "ground size 60 60 terraces 1\nhill size 50 50 height 6\nroad width 8 points -40 0 40 0", "");
    const Ground& ground = *hill[0].mesh->ground;
    int flooded = 0;
    for (float x = -25; x < 25; ++x)
        for (float z = -25; z < 25; ++z) {
            if (ground.WaterAt({x, z}) < ground.HeightAt({x, z})) continue;
            EXPECT_GE(std::abs(z), 4) << x;
            ++flooded;
        }
    EXPECT_GT(flooded, 500);
}

TEST(ModelText, AStreamsBanksFollowItAndNotTheGrid) {
    const auto land = ModelText::Read("land", "ground size 60 60 cell 4 waves 0 tufts 0\nroad width 12 depth 2 points -40 -24 40 24", "");
    const GroundHeights heights(*land[0].mesh);
    const Vec2 along = Vec2{80, 48}.Normalised(), across{-along.y, along.x};
    for (float beside : {-3.6f, 3.6f})  // on the banks, where the stream is 1.3 m deep
        for (float at = -20; at < 20; at += 0.5f) EXPECT_NEAR(heights.At(along * at + across * beside), -1.3f, 0.2f) << at;
}

TEST(ModelText, NoWallStandsBetweenGorgesThatTouch) {
    const auto dock = ModelText::Read("dock",
                                      "ground size 64 64 cell 4 waves 0 tufts 0\ngorge straight width 20 depth 6 points 0 -12 0 12\n"
                                      "gorge straight width 10 depth 6 until 0 points 0 12 0 28",
                                      "");
    const GroundHeights heights(*dock[0].mesh);
    for (float z = 11.9f; z < 12.1f; z += 0.003f) EXPECT_NEAR(heights.At({1, z}), -6, 0.1f) << z;
}

TEST(MeshLevels, FarAwayBevelsAndCrumbsGoWhileFacesAndPolesStay) {
    const struct {
        const char* model;
        size_t near, far;  // triangles where a pixel is 0.01 m wide, and where it is 0.21 m wide
    } cases[] = {{"box size 4 2 3 bevel 0.05", 44, 12},
                 {"box size 4 2 3\nbox size 0.1 0.1 0.1 at 0 0 1.4 repeat 5 0.3 0 0", 72, 12},
                 {"box size 4 0.04 3", 12, 12},
                 {"box size 0.04 9 0.04", 12, 12},
                 {"ground size 1 1 cell 1 tufts 0", 2, 2}};
    for (const auto& [model, near, far] : cases) {
        const auto mesh = ModelText::Read("model", model, "")[0].mesh;
        EXPECT_EQ(mesh->SeenWith(0.01f).Indices().size() / 3, near) << model;
        const Mesh& simple = mesh->SeenWith(0.21f);
        EXPECT_EQ(simple.Indices().size() / 3, far) << model;
        EXPECT_LT(Distance(simple.Bounds().min, mesh->Bounds().min) + Distance(simple.Bounds().max, mesh->Bounds().max), 0.01f) << model;
        EXPECT_FALSE(mesh->SeenWith(INFINITY).Indices().empty()) << model;
    }
}

TEST(MaterialText, ReadsEveryKindOfValue) {
    const Log::Record log;
    const auto material = MaterialText::Read("paint",
                                             "shader Camouflaged Outlined  # a comment\n_Color1 #FF0000\n_Outline 0.02\n"
                                             "_MaskTex camouflage1 4 2",
                                             "paint.material");
    EXPECT_EQ(material->Shader(), Shader::Load("Camouflaged Outlined"));
    EXPECT_EQ(material->Colour("_Color1"), Colour(1, 0, 0, 1));
    EXPECT_EQ(material->Float("_Outline"), 0.02f);
    EXPECT_EQ(material->TextureScale("_MaskTex"), Vec2(4, 2));
    EXPECT_FALSE(material->Texture("_MaskTex")->Damaged());
    EXPECT_TRUE(log.Lines().empty());
    MaterialText::Read("paint", "\n_Color1 #FF00\n", "paint.material");
    EXPECT_TRUE(log.Has(Log::Level::Error, "paint.material:2"));
}

// Surfaces face outward on every kind of part, even mirrored or turned. Otherwise they would be invisible.
TEST(ModelText, SurfacesLookOutward) {
    const char* const parts[] = {"box size 1 2 3 bevel 0.1 at 5 0 0", "prism profile 0 0 0 2 1 3 3 0 width 2 turn 10 20 30",
                                 "lathe rings 0 1 2 0.5 axis x", "stack rings 0 2 1 0 1 3 4 0.2 rough 0.05", "box at -3 1 0 mirror"};
    for (const std::string part : parts) {
        const auto pieces = ModelText::Read("model", part, "file.model");
        const Mesh& mesh = *pieces[0].mesh;
        double volume = 0;  // positive when all corners run the right way round
        for (size_t i = 0; i < mesh.Indices().size(); i += 3) {
            auto corner = [&](size_t c) { return mesh.Vertices()[mesh.Indices()[i + c]]; };
            const Vec3 flat = Cross(corner(1).position - corner(0).position, corner(2).position - corner(0).position);
            EXPECT_GE(Dot(flat, corner(0).normal), 0) << part;
            volume += Dot(corner(0).position, flat) / 6;
        }
        EXPECT_GT(volume, 0.2) << part;  // each holds far more; inside out it would be negative
    }
}
