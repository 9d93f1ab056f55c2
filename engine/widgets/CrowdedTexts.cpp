#include <algorithm>
#include <cmath>

#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/DrawingOrder.h"
#include "engine/widgets/ShownInterface.h"
#include "engine/widgets/Widgets.h"

namespace {
constexpr float slack = 3;             // units by which texts may overlap or stick out without anybody noticing
constexpr float leastGround = 100;     // units; narrower pictures are symbols, which a text may cover and stick out of
constexpr float visible = 0.4f;        // minimum alpha of what covers others or must be readable
constexpr float lettersOfLine = 0.6f;  // the part of a line's height that most letters fill
constexpr float margin = 6;            // units that three lines keep from their frame, give or take the slack

struct Drawn {
    FlatRenderer* renderer;
    Rect area;                        // in the interface's units
    std::vector<std::string> faults;  // of a text
};

Rect AreaOnScreen(FlatRenderer& renderer) {
    const Box box = renderer.Bounds();
    return {box.min.x, box.min.y, box.Size().x, box.Size().y};
}

// The text's area without the room above and below its letters.
Rect LettersOf(TextMesh& text) {
    const Rect area = AreaOnScreen(text), own = text.Area();
    const float lineOnScreen = std::min(own.height, text.size * std::abs(text.scale->y)) * area.height / own.height;
    const float spare = lineOnScreen * (1 - lettersOfLine) / 2;
    return {area.x, area.y + spare, area.width, area.height - 2 * spare};
}

bool HasThreeLines(TextMesh& text) {
    return text.Area().height > 2.5f * text.size * std::abs(text.scale->y);
}

// How far a text extends beyond a frame, on the side where that is most.
float Excess(const Rect& text, const Rect& frame) {
    return std::max({frame.x - text.x, text.Right() - frame.Right(), frame.y - text.y, text.Top() - frame.Top()});
}

bool Meet(const Rect& a, const Rect& b) {
    return std::min(a.Right(), b.Right()) - std::max(a.x, b.x) > slack && std::min(a.Top(), b.Top()) - std::max(a.y, b.y) > slack;
}

// The rectangle around a rotated or flipped thing says little about it.
bool IsTurned(const FlatRenderer& renderer) {
    const Pose world = renderer.object.World();
    const Vec3 right = world.Point({1, 0, 0}) - world.position;
    return right.x <= 0 || std::abs(right.y) > 0.01f;
}

// Whether a picture is the filling of a bar, which is only as long as the bar's value.
bool Fills(const Rect& filling, const Rect& bar) {
    return Excess(filling, bar) <= 0 && filling.width < bar.width && filling.height > 0.7f * bar.height;
}

std::string Name(const FlatRenderer& renderer) {
    const auto text = dynamic_cast<const TextMesh*>(&renderer);
    return renderer.object.Path() + (text ? " '" + *text->text + "'" : "");
}
}

// Scripted rounds log these lines.
std::vector<std::string> Widgets::CrowdedTexts() {
    std::vector<Drawn> texts, grounds;  // what lies below the current renderer, lowest first; grounds are pictures
    const SeenBranches branches;
    const int lowest = DrawingOrder::Lowest();  // cameras below it are hidden by a curtain
    for (const auto& [camera, order, place, renderer] : DrawingOrder::Make()) {
        const Seen seen = branches.Of(renderer->object);
        if (camera < lowest || seen.Nothing() || seen.alpha * renderer->colour.a < visible || IsTurned(*renderer)) continue;

        // 1. A picture hides the texts whose middle it covers, and is the ground for those above it.
        const auto text = dynamic_cast<TextMesh*>(renderer);
        if (!text) {
            const Rect area = AreaOnScreen(*renderer);
            std::erase_if(texts, [&](const Drawn& below) { return area.Contains(below.area.Centre()); });
            for (Drawn& below : texts)
                if (Meet(below.area, area)) below.faults.push_back(Name(*below.renderer) + " runs below " + Name(*renderer));
            grounds.push_back({renderer, area, {}});
            continue;
        }
        if (text->text->empty()) continue;

        // 2. The edges of the screen. A text that is cut off by a list's edge can be scrolled into view, unless it is too wide.
        const Rect letters = LettersOf(*text);
        std::vector<std::string> faults;
        if (seen.window && Excess(letters, *seen.window) > slack && letters.width < seen.window->width) continue;
        if (Excess(letters, seen.window.value_or(VisibleArea())) > slack) faults.push_back(Name(*text) + " is cut off");

        // 3. Its ground: the nearest picture below it, unless that is only a symbol, or the filling of a bar.
        auto ground = std::find_if(grounds.rbegin(), grounds.rend(), [&](const Drawn& below) {
            return below.area.Contains(letters.Centre()) && (below.area.width >= leastGround || Excess(letters, below.area) <= slack);
        });
        if (ground != grounds.rend() && std::next(ground) != grounds.rend() && Fills(ground->area, std::next(ground)->area)) ++ground;
        if (ground != grounds.rend())
            if (const float excess = Excess(letters, ground->area) + (HasThreeLines(*text) ? margin : 0); excess > slack)
                faults.push_back(Name(*text) + " sticks out of " + Name(*ground->renderer) + " by " + std::to_string(std::lround(excess)));

        // 4. Its neighbours.
        for (const Drawn& other : texts)
            if (Meet(letters, other.area)) faults.push_back(Name(*text) + " runs into " + Name(*other.renderer));
        texts.push_back({text, letters, std::move(faults)});
    }

    std::vector<std::string> found;
    for (const Drawn& text : texts) found.insert(found.end(), text.faults.begin(), text.faults.end());
    return found;
}
