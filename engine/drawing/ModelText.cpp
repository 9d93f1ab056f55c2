#include "engine/drawing/ModelText.h"

#include <charconv>
#include <map>
#include <optional>
#include <sstream>

#include "engine/drawing/ContentLines.h"
#include "engine/drawing/Ground.h"
#include "engine/math/Maths.h"

namespace {

std::optional<float> Number(const std::string& word) {
    float value = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    const bool good = error == std::errc() && end == word.data() + word.size() && std::abs(value) < 100000;  // not-a-number isn't
    return good ? std::optional(value) : std::nullopt;
}

// One line: what it is, then options, each with its values.
class Line {
public:
    std::string kind;

    explicit Line(const std::string& text) {
        std::istringstream words(text);
        words >> kind;
        std::vector<std::string>* values = nullptr;
        bool wordExpected = false;  // only these two have a word as value
        for (std::string word; words >> word; wordExpected = word == "colour" || word == "axis") {
            const bool value = wordExpected || Number(word) || word[0] == '#';
            if (!value) {
                values = &options[word];
            } else if (values) {
                values->push_back(word);
            } else {
                throw LineMistake("a name was expected before '" + word + "'");
            }
        }
    }

    bool Has(const std::string& option) {
        asked.push_back(option);
        return options.contains(option);
    }

    std::string Word(const std::string& option) { return Has(option) && !options[option].empty() ? options[option][0] : ""; }

    // `group` numbers belong together: two for a point of a profile, say.
    std::vector<float> Numbers(const std::string& option, size_t group, size_t least, size_t most = 1000) {
        std::vector<float> numbers;
        if (!Has(option)) {
            if (least > 0) throw LineMistake("'" + kind + "' needs '" + option + "'");
            return numbers;
        }
        for (const std::string& word : options[option])
            if (const auto number = Number(word)) numbers.push_back(*number);
        const size_t count = numbers.size();
        if (count == 0 || count % group || count < least * group || count > most * group)
            throw LineMistake("'" + option + "' needs " + (most == 1 ? std::to_string(group) : "groups of " + std::to_string(group)) +
                              " numbers" + (least > 1 ? ", at least " + std::to_string(least) + " groups" : ""));
        return numbers;
    }

    float One(const std::string& option, float usual, float least = -100000, float most = 100000) {
        const auto numbers = Numbers(option, 1, 0, 1);
        if (numbers.empty()) return usual;
        if (numbers[0] < least || numbers[0] > most)
            throw LineMistake("'" + option + "' must lie between " + std::to_string(int(least)) + " and " + std::to_string(int(most)));
        return numbers[0];
    }

    Vec3 Three(const std::string& option, Vec3 usual) {
        const auto numbers = Numbers(option, 3, 0, 1);
        return numbers.empty() ? usual : Vec3{numbers[0], numbers[1], numbers[2]};
    }

    void CheckAllAsked() const {
        for (const auto& [option, values] : options)
            if (std::ranges::find(asked, option) == asked.end()) throw LineMistake("'" + kind + "' has no option '" + option + "'");
    }

private:
    std::map<std::string, std::vector<std::string>> options;
    std::vector<std::string> asked;
};

class Reader {
public:
    explicit Reader(std::string model) : model(model), mesh(std::move(model)) {}

    void Read(Line line) {
        if (line.kind == "colour" || line.kind == "mesh")
            throw LineMistake("after '" + line.kind + "' a name was expected" + (line.kind == "colour" ? " and '#RRGGBB'" : ""));
        if (line.kind == "ground") return ReadGround(line);
        if (line.kind == "road") return ReadRoad(line);
        Place(ReadShape(line), line);
    }

    void NameColour(const std::string& name, const std::string& value) { colours[name] = ColourOf(value); }

    void StartMesh(const std::string& name, Line line) {
        FinishMesh();
        mesh = model + "/" + name;
        place = line.Three("at", {});
        line.CheckAllAsked();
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
    Colour ColourOf(const std::string& word) const {
        if (word.size() == 7 && word[0] == '#') {
            unsigned rgb = 0;
            const auto [end, error] = std::from_chars(word.data() + 1, word.data() + 7, rgb, 16);
            if (error == std::errc() && end == word.data() + 7) return FromHex(rgb);
        }
        const auto named = colours.find(word);
        if (named == colours.end())
            throw LineMistake("'" + word + "' is no colour: '#RRGGBB' or a name from a line 'colour name #RRGGBB' was expected");
        return named->second;
    }

    static Shapes::Shape ReadShape(Line& line) {
        if (line.kind == "box") return Shapes::Box(line.Three("size", Vec3::One), line.One("bevel", 0));
        if (line.kind == "prism") {
            std::vector<Vec2> profile;
            const auto numbers = line.Numbers("profile", 2, 3);
            for (size_t i = 0; i < numbers.size(); i += 2) profile.push_back({numbers[i], numbers[i + 1]});
            return Shapes::Prism(profile, line.One("width", 1), line.One("bevel", 0), line.One("taper", 1));
        }
        const bool lathe = line.kind == "lathe";
        if (!lathe && line.kind != "stack")
            throw LineMistake("'" + line.kind + "' is no part: box, prism, lathe, stack, ground, road, mesh or colour was expected");

        std::vector<Shapes::Ring> rings;
        const size_t group = lathe ? 2 : 4;
        const auto numbers = line.Numbers("rings", group, 2);
        for (size_t i = 0; i < numbers.size(); i += group) {
            const float* n = &numbers[i];
            rings.push_back(lathe ? Shapes::Ring{n[0], n[1], n[1], 0} : Shapes::Ring{n[0], n[1] / 2, n[2] / 2, n[3]});
            if (i && rings.back().y < rings[rings.size() - 2].y) throw LineMistake("'rings' must go from the lowest to the highest");
        }
        return Shapes::Stack(rings, int(line.One("sides", 8, 3, 64)), line.One("rough", 0), unsigned(line.One("seed", 1, 0)));
    }

    void Place(const Shapes::Shape& shape, Line& line) {
        // 1. The surface.
        Finish finish;
        const std::string colour = line.Word("colour");
        if (colour == "camouflage") finish.camouflage = 1;
        if (!colour.empty() && colour != "camouflage") finish.colour = ColourOf(colour);
        finish.dark = line.One("dark", finish.dark, 0, 1);
        finish.spread = line.One("spread", 0, 0, 1);
        finish.outlined = !line.Has("thin");

        // 2. The place, and those of its copies.
        Pose pose{line.Three("at", {}), Quat::Euler(line.Three("turn", {})) * AxisOf(line)};
        const auto repeat = line.Numbers("repeat", 4, 0, 1);
        const int copies = repeat.empty() ? 1 : int(Clamp(repeat[0], 1, 500));
        const Vec3 step = repeat.empty() ? Vec3{} : Vec3{repeat[1], repeat[2], repeat[3]};
        const int round = static_cast<int>(line.One("round", 1, 1, 100));
        const bool mirror = line.Has("mirror");
        line.CheckAllAsked();

        for (int i = 0; i < copies; i++, pose.position += step)
            for (int j = 0; j < round; j++) {
                const Pose turned = Pose{{}, Quat::Euler(0, 360 * float(j) / float(round), 0)} * pose;
                builder.Add(shape, turned, finish);
                if (mirror) builder.AddMirrored(shape, turned, finish);
            }
    }

    // Round parts stand upright; "axis x" and "axis z" lay them down.
    static Quat AxisOf(Line& line) {
        const std::string axis = line.Word("axis");
        if (axis == "x") return Quat::FromTo(Vec3::Up, Vec3::Right);
        if (axis == "z") return Quat::FromTo(Vec3::Up, Vec3::Forward);
        if (!axis.empty() && axis != "y") throw LineMistake("'axis' is x, y or z");
        return {};
    }

    void ReadGround(Line& line) {
        FinishGround();
        ground.emplace();
        const auto size = line.Numbers("size", 2, 1, 1);
        ground->size = {Clamp(size[0], 1, 2000), Clamp(size[1], 1, 2000)};
        ground->cell = std::max(line.One("cell", ground->cell, 1), std::max(size[0], size[1]) / 400);
        ground->waves = line.One("waves", ground->waves);
        ground->tufts = int(line.One("tufts", float(ground->tufts), 0, 10000));
        ground->seed = unsigned(line.One("seed", 1, 0));
        line.CheckAllAsked();
    }

    void ReadRoad(Line& line) {
        if (!ground) throw LineMistake("a line 'ground' was expected before 'road'");
        Ground::Road road{line.One("width", 6), {}};
        const auto numbers = line.Numbers("points", 2, 2);
        for (size_t i = 0; i < numbers.size(); i += 2) road.points.push_back({numbers[i], numbers[i + 1]});
        line.CheckAllAsked();
        ground->roads.push_back(road);
    }

    void FinishGround() {
        if (ground) ground->AddTo(builder);
        ground.reset();
    }

    void FinishMesh() {
        FinishGround();
        if (!builder.Empty()) pieces.push_back({builder.Build(mesh), place});
    }

    std::string model, mesh;
    std::map<std::string, Colour> colours;
    MeshBuilder builder;
    std::optional<Ground> ground;  // waits for its roads
    Vec3 place;
    std::vector<ModelText::Piece> pieces;
};

}

std::vector<ModelText::Piece> ModelText::Read(const std::string& model, std::string_view text, const std::string& file) {
    Reader reader(model);
    ForEachLine(text, file, [&](std::string line) {
        std::istringstream words(line);
        std::string kind, name, value;
        words >> kind;
        if (kind == "mesh" && words >> name)
            reader.StartMesh(name, Line(line.erase(line.find(name), name.size())));
        else if (kind == "colour" && words >> name >> value)
            reader.NameColour(name, value);
        else
            reader.Read(Line(line));
    });
    return reader.TakePieces();
}
