#include "engine/content/SceneRepeats.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <random>

#include "engine/math/Pose.h"

namespace {
constexpr int mostObjects = 20000;  // that one file may repeat

int Count(const std::vector<SceneNode>& nodes) {
    int count = int(nodes.size());
    for (const SceneNode& node : nodes) count += Count(node.children);
    return count;
}

std::string Number(float number) {
    char text[32];
    std::snprintf(text, sizeof text, "%g", std::round(number * 1000) / 1000 + 0.0);  // + 0.0 turns "-0" into "0"
    return text;
}

Value Word(std::string text, int line) {
    return {.text = std::move(text), .line = line};
}

Value Word(Vec3 point, int line) {
    return Word(Number(point.x) + "," + Number(point.y) + "," + Number(point.z), line);
}

void Set(SceneNode& node, const char* name, Value value) {
    const auto found = std::ranges::find(node.settings, name, &Setting::name);
    if (found != node.settings.end())
        found->value = std::move(value);
    else
        node.settings.push_back({name, std::move(value), node.line});
}

class Writer {
public:
    explicit Writer(const std::string& file) : file(file) {}

    void Write(std::vector<SceneNode>& roots) {
        roots = WriteOutRows(std::move(roots));
        if (!hasWoods) return;
        for (const SceneNode& root : roots) NoteTaken(root);
        PlantWoods(roots);
    }

private:
    [[noreturn]] void Fail(int line, const std::string& what) const { throw ContentMistake(file, line, what); }

    void Spend(int objects, int line) {
        left -= objects;
        if (left < 0) Fail(line, "this file repeats more than " + std::to_string(mostObjects) + " objects");
    }

    // ---- The values of a line

    std::vector<float> Numbers(const Value& value, size_t least, size_t most) const {
        std::vector<float> numbers;
        const char *at = value.text.data(), *end = at + value.text.size();
        for (float number; at < end; ++at) {
            const auto read = std::from_chars(at, end, number);
            if (read.ec != std::errc() || !std::isfinite(number) || (read.ptr != end && *read.ptr != ',')) break;
            numbers.push_back(number);
            at = read.ptr;
        }
        if (at < end || numbers.size() < least || numbers.size() > most)
            Fail(value.line,
                 "expected " + std::to_string(least) + (most > least ? " or more" : "") + " numbers, found '" + value.Describe() + "'");
        return numbers;
    }

    Vec3 Point(const std::vector<Setting>& settings, const char* name) const {
        const auto found = std::ranges::find(settings, name, &Setting::name);
        if (found == settings.end()) return {};
        const auto numbers = Numbers(found->value, 2, 3);
        return {numbers[0], numbers[1], numbers.size() > 2 ? numbers[2] : 0};
    }

    // Removes a setting of the repetition itself from the line. The remaining ones go to each object.
    Value Take(ScenePart& part, const char* name, const char* otherwise = nullptr) const {
        const auto found = std::ranges::find(part.settings, name, &Setting::name);
        if (found == part.settings.end()) {
            if (!otherwise) Fail(part.line, "a " + part.kind + " needs '" + name + "'");
            return Word(otherwise, part.line);
        }
        Value value = std::move(found->value);
        part.settings.erase(found);
        return value;
    }

    int TakeCount(ScenePart& part) const {
        const Value value = Take(part, "count");
        const float count = Numbers(value, 1, 1)[0];
        if (count < 1 || count > mostObjects) Fail(value.line, "a count is 1 or more");
        return int(count);
    }

    // ---- Rows and halves

    std::vector<SceneNode> WriteOutRows(std::vector<SceneNode> nodes) {
        std::vector<SceneNode> all;
        all.reserve(nodes.size());
        for (SceneNode& node : nodes) {
            node.children = WriteOutRows(std::move(node.children));
            const std::string kind = node.parts.empty() ? "" : node.parts.front().kind;
            hasWoods = hasWoods || kind == "Wood";
            if (kind == "Row")
                AddRow(std::move(node), all);
            else if (kind == "Opposite")
                AddBothHalves(std::move(node), all);
            else
                all.push_back(std::move(node));
        }
        return all;
    }

    // The step is along the row's own axes, so that a turned fence continues in its own direction.
    void AddRow(SceneNode row, std::vector<SceneNode>& all) {
        ScenePart& part = row.parts.front();
        const int count = TakeCount(part);
        const Value step = Take(part, "step");
        part.kind = Take(part, "of", "").text;
        if (part.kind.empty()) row.parts.erase(row.parts.begin());  // without "of", the row repeats its children
        Spend(count * (1 + Count(row.children)), row.line);

        // Take has removed the step from the settings, so Point gets it in a list of its own.
        const Vec3 first = Point(row.settings, "at"), way = Quat::Euler(Point(row.settings, "turn")) * Point({{"step", step}}, "step");
        for (int i = 0; i < count; ++i) {
            SceneNode& one = all.emplace_back(row);
            one.name += std::to_string(i + 1);
            Set(one, "at", Word(first + way * float(i), row.line));
        }
    }

    // Numbers in names may have a meaning, as those of bonus points do. On the opposite side they are 100 higher.
    static std::string OppositeName(const std::string& name) {
        const size_t letters = name.find_last_not_of("0123456789") + 1;
        int number = 0;
        std::from_chars(name.data() + letters, name.data() + name.size(), number);
        return name.substr(0, letters) + std::to_string(number + 100);
    }

    // Adds each object as it is, and once more turned by 180° about the map's centre.
    void AddBothHalves(SceneNode half, std::vector<SceneNode>& all) {
        Spend(Count(half.children), half.line);
        std::ranges::copy(half.children, std::back_inserter(all));
        for (SceneNode& node : half.children) {
            const Vec3 at = Point(node.settings, "at"), turn = Point(node.settings, "turn");
            Set(node, "at", Word(Vec3{-at.x, at.y, -at.z}, node.line));
            Set(node, "turn", Word(Vec3{turn.x, std::fmod(turn.y + 180, 360.f), turn.z}, node.line));
            node.name = OppositeName(node.name);
            all.push_back(std::move(node));
        }
    }

    // ---- Woods

    // Trees keep away from everything else that the file places. Children of a placed object are near it, so they needn't be noted.
    void NoteTaken(const SceneNode& node) {
        const bool isPlaced = std::ranges::count(node.settings, "at", &Setting::name);
        if (!node.parts.empty() && node.parts.front().kind == "Wood") return;
        if (isPlaced) taken.push_back(Point(node.settings, "at"));
        if (!isPlaced)
            for (const SceneNode& child : node.children) NoteTaken(child);
    }

    void PlantWoods(std::vector<SceneNode>& nodes) {
        std::vector<SceneNode> all;
        all.reserve(nodes.size());
        for (SceneNode& node : nodes) {
            PlantWoods(node.children);
            if (!node.parts.empty() && node.parts.front().kind == "Wood")
                Plant(std::move(node), all);
            else
                all.push_back(std::move(node));
        }
        nodes = std::move(all);
    }

    // Positions are multiples of 0.1 m, so that all devices plant the same wood.
    void Plant(SceneNode wood, std::vector<SceneNode>& all) {
        ScenePart& part = wood.parts.front();
        const Value kinds = Take(part, "of");
        const auto area = Numbers(Take(part, "area"), 2, 2), size = Numbers(Take(part, "size", "0.85,1.15"), 2, 2);
        const float apart = Numbers(Take(part, "apart", "6"), 1, 1)[0], clear = Numbers(Take(part, "clear", "8"), 1, 1)[0];
        std::minstd_rand random(unsigned(Numbers(Take(part, "seed", "1"), 1, 1)[0]));
        random.discard(10);  // neighbouring seeds begin with similar values
        const auto between = [&](float low, float high, float step) {
            const int steps = std::clamp(int((high - low) / step), 0, 100000);
            return low + step * float(random() % unsigned(steps + 1));
        };
        const int count = TakeCount(part);
        Spend(count * (1 + Count(wood.children)), wood.line);

        const Pose frame{Point(wood.settings, "at"), Quat::Euler(Point(wood.settings, "turn"))};
        std::vector<Vec3> planted;
        constexpr int tries = 20;  // per tree; if there isn't room for all, the wood has fewer
        for (int i = 0; i < count * tries && planted.size() < size_t(count); ++i) {
            const Vec3 at = frame.Point({between(-area[0] / 2, area[0] / 2, 0.1f), 0, between(-area[1] / 2, area[1] / 2, 0.1f)});
            const float turn = between(0, 355, 5), scale = between(size[0], size[1], 0.01f);
            const unsigned kind = unsigned(random());
            const auto isNear = [&](float distance) {
                return [at, distance](Vec3 other) { return Vec2{at.x - other.x, at.z - other.z}.Length() < distance; };
            };
            if (std::ranges::any_of(planted, isNear(apart)) || std::ranges::any_of(taken, isNear(clear))) continue;

            planted.push_back(at);
            SceneNode& tree = all.emplace_back(wood);
            tree.name += std::to_string(planted.size());
            tree.parts.front().kind = kinds.items.empty() ? kinds.text : kinds.items[kind % kinds.items.size()].text;
            tree.parts.push_back({.kind = "KeepsOffRoads", .line = wood.line});  // a component, because only the scene knows its roads
            Set(tree, "at", Word(at, wood.line));
            Set(tree, "turn", Word(Vec3{0, turn, 0}, wood.line));
            Set(tree, "scale", Word(Number(scale), wood.line));
        }
    }

    const std::string& file;
    int left = mostObjects;
    bool hasWoods = false;
    std::vector<Vec3> taken;  // positions of everything except trees
};
}

void WriteOutRepeats(SceneText& scene) {
    Writer(scene.file).Write(scene.roots);
}
