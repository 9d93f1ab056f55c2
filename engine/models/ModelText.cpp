#include "engine/models/ModelText.h"

#include <algorithm>
#include <map>
#include <optional>
#include <sstream>
#include <utility>

#include "engine/data/FieldType.h"
#include "engine/math/Maths.h"
#include "engine/models/Archipelago.h"
#include "engine/models/ContentLines.h"
#include "engine/models/Ground.h"
#include "engine/models/ModelLine.h"

namespace {

class Reader {
public:
    Reader(std::string model, double mostFaces) : model(model), mesh(std::move(model)), facesLeft(mostFaces) {}

    void ReadLine(const std::string& line) {
        std::istringstream words(line);
        std::string kind, name, value;
        words >> kind;
        if (kind == "mesh" && words >> name) {
            std::string options, first;
            std::getline(words, options);
            if (std::istringstream copy(options); copy >> first && first == "like") return CopyMesh(name, copy);
            return StartMesh(name, ModelLine(kind + options));
        }
        if (kind == "colour" && words >> name >> value) return NameColour(name, value);
        Read(ModelLine(line));
        linesOf[mesh].push_back(line);
    }

    std::vector<ModelText::Piece> TakePieces() {
        FinishMesh();
        if (pieces.empty()) {
            builder.Add(Shapes::Box({1, 1, 1}), {{0, 0.5f, 0}}, {.colour = FromHex(0xFF00C8)});
            pieces.push_back({builder.Build(model), {}});
        }
        return std::move(pieces);
    }

private:
    void Read(ModelLine line) {
        if (line.kind == "colour" || line.kind == "mesh")
            throw LineMistake("after '" + line.kind + "' a name was expected" + (line.kind == "colour" ? " and '#RRGGBB'" : ""));
        if (line.kind == "ground") return ReadGround(line);
        if (line.kind == "road") return ReadRoad(line);
        if (line.kind == "gorge") return ReadGorge(line);
        if (line.kind == "water") return ReadWater(line);
        if (line.kind == "hill" || line.kind == "level") return ReadHill(line);
        if (line.kind == "archipelago") return ReadArchipelago(line);
        if (line.kind == "island") return ReadIsland(line);
        if (line.kind == "land" || line.kind == "sea") return ReadLandOrSea(line);
        if (line.kind == "belt") return ReadBelt(line);
        if (line.kind == "puff") return ReadPuff(line);
        Place(ReadShape(line), line);
    }

    void NameColour(const std::string& name, const std::string& value) { colours[name] = ColourOf(value); }

    void StartMesh(const std::string& name, ModelLine line) {
        FinishMesh();
        mesh = model + "/" + name;
        place = line.Three("at", {});
        replaced.clear();
        line.CheckAllAsked();
    }

    // "mesh barn like house  wall #3A8EE0" repeats the parts of an earlier mesh, with some of its colours replaced.
    void CopyMesh(const std::string& name, std::istringstream& words) {
        std::string other, colour, value;
        words >> other;
        const auto copied = linesOf.find(model + "/" + other);
        if (copied == linesOf.end()) throw LineMistake("after 'like' the name of a mesh before this one was expected");
        std::map<std::string, Colour> changed;
        while (words >> colour) {
            if (!colours.contains(colour) || !(words >> value))
                throw LineMistake("'" + colour + "': the name of a colour and its new value were expected");
            changed[colour] = ColourOf(value);
        }
        StartMesh(name, ModelLine("mesh"));
        replaced = std::move(changed);
        for (const std::string& line : copied->second) Read(ModelLine(line));
    }

    // Called before faces are made, so that a typo can't use up all memory.
    void CheckRoomFor(double faces) const {
        if (faces > facesLeft) throw LineMistake("the model would have too many faces");
    }
    void Spend(double faces) {
        CheckRoomFor(faces);
        facesLeft -= faces;
    }

    Colour ColourOf(const std::string& word) const {
        Colour colour;
        if (word.starts_with('#') && ReadColour(colour, {.text = word})) return colour;
        if (const auto other = replaced.find(word); other != replaced.end()) return other->second;
        const auto named = colours.find(word);
        if (named == colours.end())
            throw LineMistake("'" + word + "' is no colour: '#RRGGBB' or a name from a line 'colour name #RRGGBB' was expected");
        return named->second;
    }

    static std::vector<Vec2> ReadProfile(ModelLine& line) {
        std::vector<Vec2> profile;
        const auto numbers = line.Numbers("profile", 2, /*least=*/3);
        for (size_t i = 0; i < numbers.size(); i += 2) profile.push_back({numbers[i], numbers[i + 1]});
        return profile;
    }

    void ReadBelt(ModelLine& line) {
        const auto profile = ReadProfile(line);
        const float width = line.One("width", 1, 0.01f), thickness = line.One("thickness", 0.1f, 0);
        line.CheckAllAsked();
        builder.AddBelt(profile, width, thickness, {.lightAtFoot = 1});
    }

    void ReadPuff(ModelLine& line) {
        const Vec3 size = line.Three("size", Vec3::One), middle = line.Three("at", {});
        const Finish finish{.colour = ColourOf(line.Word("colour")), .lightAtFoot = line.One("light", 1, 0, 1)};  // 1 is full light
        line.CheckAllAsked();
        Spend(1);
        builder.AddPuff(size, middle, finish);
    }

    Shapes::Shape ReadBall(ModelLine& line) const {
        const int detail = int(line.One("detail", 2, 1, 32));
        CheckRoomFor(20 * detail * detail);
        return Shapes::Ball({.size = line.Three("size", Vec3::One),
                             .detail = detail,
                             .lumps = line.One("lumps", 0, 0, 0.5f),
                             .craters = int(line.One("craters", 0, 0, 100)),
                             .floor = line.One("floor", -100000),
                             .seed = unsigned(line.One("seed", 1, 0))});
    }

    Shapes::Shape ReadShape(ModelLine& line) const {
        if (line.kind == "box") return Shapes::Box(line.Three("size", Vec3::One), line.One("bevel", 0));
        if (line.kind == "prism") return Shapes::Prism(ReadProfile(line), line.One("width", 1), line.One("bevel", 0), line.One("taper", 1));
        if (line.kind == "ball") return ReadBall(line);
        if (line.kind == "stars")
            return Shapes::Stars(int(line.One("count", 100, 1, 10000)), line.One("distance", 1000), line.One("size", 1),
                                 line.One("band", 0, 0, 1), unsigned(line.One("seed", 1, 0)));
        const bool lathe = line.kind == "lathe";
        if (!lathe && line.kind != "stack")
            throw LineMistake(
                "'" + line.kind +
                "' is no part: box, prism, lathe, stack, ball, stars, belt, puff, ground, road, gorge, hill, level, water, archipelago, "
                "island, land, sea, mesh or colour was expected");

        std::vector<Shapes::Ring> rings;
        const size_t group = lathe ? 2 : 4;  // height and radius; height, width, depth and shift
        const auto numbers = line.Numbers("rings", group, /*least=*/2);
        for (size_t i = 0; i < numbers.size(); i += group) {
            const float* n = &numbers[i];
            rings.push_back(lathe ? Shapes::Ring{n[0], n[1], n[1], 0} : Shapes::Ring{n[0], n[1] / 2, n[2] / 2, n[3]});
            if (i && rings.back().y < rings[rings.size() - 2].y) throw LineMistake("'rings' must go from the lowest to the highest");
        }
        return Shapes::Stack(rings, int(line.One("sides", 8, 3, 64)), line.One("rough", 0), unsigned(line.One("seed", 1, 0)));
    }

    void Place(const Shapes::Shape& shape, ModelLine& line) {
        // 1. The surface.
        Finish finish;
        const std::string colour = line.Word("colour");
        if (colour == "camouflage") finish.camouflage = 1;
        if (!colour.empty() && colour != "camouflage") finish.colour = ColourOf(colour);
        finish.lightAtFoot = line.One("light", finish.lightAtFoot, 0, 1);
        finish.variation = line.One("spread", 0, 0, 1);
        if (const auto opacity = line.Numbers("opacity", 2, /*least=*/0, /*most=*/1); !opacity.empty())
            finish.opacity = {opacity[0], opacity[1]};
        finish.outlined = !line.Has("thin");

        // 2. Its pose, and those of its copies.
        Pose pose{line.Three("at", {}), Quat::Euler(line.Three("turn", {})) * AxisOf(line)};
        const auto repeat = line.Numbers("repeat", 4, 0, 1);  // how many copies, and the step from each to the next
        const int copies = repeat.empty() ? 1 : int(Clamp(repeat[0], 1, 500));
        const Vec3 step = repeat.empty() ? Vec3{} : Vec3{repeat[1], repeat[2], repeat[3]};
        const int round = int(line.One("round", 1, 1, 100));  // how many in a ring around the model's centre
        const bool mirror = line.Has("mirror");
        line.CheckAllAsked();

        Spend(double(shape.size()) * copies * round * (mirror ? 2 : 1));
        for (int i = 0; i < copies; i++, pose.position += step)
            for (int j = 0; j < round; j++) {
                const Pose turned = Pose{{}, Quat::Euler(0, 360 * float(j) / float(round), 0)} * pose;
                builder.Add(shape, turned, finish);
                if (mirror) builder.AddMirrored(shape, turned, finish);
            }
    }

    // Round parts stand upright; "axis x" and "axis z" lay them down.
    static Quat AxisOf(ModelLine& line) {
        const std::string axis = line.Word("axis");
        if (axis == "x") return Quat::FromTo(Vec3::Up, Vec3::Right);
        if (axis == "z") return Quat::FromTo(Vec3::Up, Vec3::Forward);
        if (!axis.empty() && axis != "y") throw LineMistake("'axis' is x, y or z");
        return {};
    }

    void ReadGround(ModelLine& line) {
        FinishGround();
        Ground read;
        const auto size = line.Numbers("size", 2, /*least=*/1, /*most=*/1);
        read.size = {Clamp(size[0], 1, 2000), Clamp(size[1], 1, 2000)};
        read.cell = std::max(line.One("cell", read.cell, 1), std::max(size[0], size[1]) / 400);  // at most 400 cells along a side
        read.waves = line.One("waves", read.waves);
        read.tufts = int(line.One("tufts", float(read.tufts), 0, 10000));
        read.seed = unsigned(line.One("seed", 1, 0));
        read.terraces = line.One("terraces", 0, 0);
        if (const auto rim = line.Numbers("rim", 2, 0, 1); !rim.empty()) {
            read.rimWidth = Clamp(rim[0], 0, 2000);
            read.rimHeight = rim[1];
        }
        ReadColours(line, {{"grass", &read.grass},
                           {"meadow", &read.meadow},
                           {"heights", &read.heights},
                           {"rock", &read.rock},
                           {"tuft", &read.tuft},
                           {"paddy", &read.paddy}});
        line.CheckAllAsked();
        const Vec2 cells = (read.size + Vec2{2, 2} * read.rimWidth) / read.cell;
        Spend(std::ceil(cells.x) * std::ceil(cells.y) + float(read.tufts));
        ground = std::move(read);
    }

    void ReadColours(ModelLine& line, std::initializer_list<std::pair<const char*, Colour*>> options) const {
        for (const auto& [option, colour] : options)
            if (line.Has(option)) *colour = ColourOf(line.Word(option));
    }

    void ReadArchipelago(ModelLine& line) {
        Archipelago& all = archipelago.emplace();
        all.size = line.One("size", all.size, 1);
        all.cell = std::max(line.One("cell", all.cell), all.size / 1000);  // at most 1000 along a side
        all.seed = unsigned(line.One("seed", 1, 0));
        all.snowline = line.One("snowline", all.snowline);
        ReadColours(line, {{"snow", &all.snow},
                           {"sand", &all.sand},
                           {"grass", &all.grass},
                           {"meadow", &all.meadow},
                           {"rock", &all.rock},
                           {"foam", &all.foam},
                           {"shallows", &all.shallows},
                           {"deep", &all.deep}});
        line.CheckAllAsked();
    }

    Archipelago& ArchipelagoFor(const ModelLine& line) {
        if (!archipelago) throw LineMistake("a line 'archipelago' was expected before '" + line.kind + "'");
        return *archipelago;
    }

    void ReadIsland(ModelLine& line) {
        const Vec3 at = line.Three("at", {});
        const auto size = line.Numbers("size", 2, 1, 1);
        const Archipelago::Island island{.at = {at.x, at.z},
                                         .size = {std::max(size[0], 1.f), std::max(size[1], 1.f)},
                                         .turnedBack = Quat::Euler(0, -line.One("turn", 0), 0),
                                         .height = line.One("height", 80),
                                         .top = line.One("top", 100000),
                                         .hollow = line.One("hollow", 0, 0, 1),
                                         .floor = line.One("floor", 0)};
        line.CheckAllAsked();
        ArchipelagoFor(line).islands.push_back(island);
    }

    void ReadLandOrSea(ModelLine& line) {
        line.CheckAllAsked();
        const Archipelago& all = ArchipelagoFor(line);
        Spend(std::pow(std::max(all.size / all.cell, 20.f), 2));  // the sea has at least four squares, each ten cells wide
        line.kind == "land" ? all.AddLandTo(builder) : all.AddSeaTo(builder);
    }

    void CheckGround(const ModelLine& line) const {
        if (!ground) throw LineMistake("a line 'ground' was expected before '" + line.kind + "'");
    }

    Ground::Road ReadStrip(ModelLine& line) const {
        Ground::Road road{.width = line.One("width", 6), .depth = line.One("depth", 0), .straight = line.Has("straight")};
        if (const std::string colour = line.Word("colour"); !colour.empty()) road.colour = ColourOf(colour);
        const auto numbers = line.Numbers("points", 2, 2);
        for (size_t i = 0; i < numbers.size(); i += 2) road.points.push_back({numbers[i], numbers[i + 1]});
        line.CheckAllAsked();
        return road;
    }

    void ReadRoad(ModelLine& line) {
        CheckGround(line);
        ground->roads.push_back(ReadStrip(line));
    }

    void ReadGorge(ModelLine& line) {
        CheckGround(line);
        const float endDepth = line.One("until", line.One("depth", 0));
        const bool tinted = line.Has("colour");
        ground->gorges.push_back({ReadStrip(line), endDepth});
        if (!tinted) ground->gorges.back().strip.colour = {};  // white, which leaves the ground's colour as it is
    }

    void ReadWater(ModelLine& line) {
        if (!finishedGround) throw LineMistake("lines 'ground' and then 'mesh' were expected before 'water'");
        const Ground::Road stream = ReadStrip(line);
        for (size_t i = 1; i < stream.points.size(); i++) Spend(Distance(stream.points[i - 1], stream.points[i]) / finishedGround->cell);
        finishedGround->AddWaterTo(builder, stream);
    }

    void ReadHill(ModelLine& line) {
        CheckGround(line);
        const Vec3 at = line.Three("at", {});
        const auto size = line.Numbers("size", 2, 1, 1);
        const Vec2 flat{at.x, at.z}, extent{std::max(size[0], 1.f), std::max(size[1], 1.f)};
        if (line.kind == "hill")
            ground->hills.push_back({flat, extent, line.One("height", 5)});
        else
            ground->levels.push_back({flat, extent, at.y});
        line.CheckAllAsked();
    }

    void FinishGround() {
        if (!ground) return;
        ground->AddTo(builder);
        finishedGround = std::exchange(ground, {});
    }

    void FinishMesh() {
        const bool isGround = ground.has_value();
        FinishGround();
        if (builder.Empty()) return;
        pieces.push_back({builder.Build(mesh), place});
        if (isGround) pieces.back().mesh->ground = std::make_shared<const Ground>(*finishedGround);
    }

    std::string model, mesh;
    double facesLeft;
    std::map<std::string, Colour> colours;
    std::map<std::string, Colour> replaced;                   // colours that this mesh, a copy of another one, replaces
    std::map<std::string, std::vector<std::string>> linesOf;  // of each mesh, for copies of it
    MeshBuilder builder;
    std::optional<Ground> ground;          // built when the mesh ends, because later lines may add roads and hills
    std::optional<Ground> finishedGround;  // the last one that was built; water may flow on it
    std::optional<Archipelago> archipelago;
    Vec3 place;
    std::vector<ModelText::Piece> pieces;
};

}

std::vector<ModelText::Piece> ModelText::Read(const std::string& model, std::string_view text, const std::string& file, double mostFaces) {
    Reader reader(model, mostFaces);
    ForEachLine(text, file, [&](const std::string& line) { reader.ReadLine(line); });
    return reader.TakePieces();
}
