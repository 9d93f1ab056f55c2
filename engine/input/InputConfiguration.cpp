/*
 * Turns the XML text of the controls into an InputConfiguration. Read goes through the children of
 * the root once, from top to bottom, and hands each to the method for its kind, which appends to
 * `made`. Maps refer to categories, actions and touch controls by name, and look them up in what
 * `made` holds at that moment, so these must stand above the maps that use them. A mistake is
 * logged by Complain, and reading goes on.
 */
#include "engine/input/InputConfiguration.h"

#include "engine/device/Log.h"

#include <SDL_gamecontroller.h>
#include <pugixml.hpp>

#include <algorithm>
#include <sstream>

namespace {
// Good for a single Read, which moves the result out. It keeps references to the text and the file
// name, so both must outlive it; Parse uses it within one expression.
class Reader {
public:
    Reader(const std::string& text, const std::string& file) : text(text), file(file) {}

    InputConfiguration Read() {
        pugi::xml_document document;
        const auto result = document.load_string(text.c_str());
        // After a syntax error, pugixml keeps what it had parsed up to there, so the loop below
        // still reads that part.
        if (!result) Complain(result.offset, result.description());

        for (const pugi::xml_node node : document.child("controls").children()) {
            const std::string kind = node.name();
            if (kind == "category")
                ReadCategory(node);
            else if (kind == "behavior")
                ReadBehavior(node);
            else if (kind == "action")
                ReadAction(node);
            else if (kind == "touchController")
                ReadController(node);
            else if (kind == "map")
                ReadMap(node);
            else
                Complain(node, "expected category, behavior, action, touchController or map, not '" + kind + "'");
        }
        return std::move(made);
    }

private:
    void Complain(ptrdiff_t offset, const std::string& what) const {
        const auto line = 1 + std::count(text.begin(), text.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(text.size())), '\n');
        Log::Error(file + ":" + std::to_string(line) + ": " + what);
    }
    void Complain(pugi::xml_node node, const std::string& what) const { Complain(node.offset_debug(), what); }

    void ReadCategory(pugi::xml_node node) {
        made.categories.push_back({.id = node.attribute("id").as_int(),
                                   .name = node.attribute("name").as_string(),
                                   .userAssignable = node.attribute("userAssignable").as_bool(true),
                                   .enabledAtStart = node.attribute("enabledAtStart").as_bool()});
    }

    void ReadBehavior(pugi::xml_node node) {
        const InputBehavior usual;
        made.behaviors.push_back({.id = node.attribute("id").as_int(),
                                  .sensitivity = node.attribute("sensitivity").as_float(usual.sensitivity),
                                  .deadZone = node.attribute("deadZone").as_float(usual.deadZone),
                                  .buttonThreshold = node.attribute("buttonThreshold").as_float(usual.buttonThreshold)});
    }

    void ReadAction(pugi::xml_node node) {
        // The attribute `positive` makes an action an axis, even if its text is empty, because
        // empty() asks whether the attribute exists.
        made.actions.push_back({.id = node.attribute("id").as_int(),
                                .name = node.attribute("name").as_string(),
                                .isAxis = !node.attribute("positive").empty(),
                                .positiveDescriptiveName = node.attribute("positive").as_string(),
                                .negativeDescriptiveName = node.attribute("negative").as_string()});
    }

    void ReadController(pugi::xml_node node) {
        CustomController controller;
        controller.tag = node.attribute("tag").as_string();
        for (const pugi::xml_node element : node.children()) {
            // Whatever isn't named "axis" is a button. Maps refer to an element by its place in
            // this list, not by its id.
            auto& list = element.name() == std::string("axis") ? controller.axes : controller.buttons;
            list.push_back({element.attribute("id").as_int(), element.attribute("name").as_string()});
        }
        made.customControllers.push_back(controller);
    }

    // Reads the elements into one map first, so that the copies for the categories differ only in
    // categoryId. A bad element leaves out just itself, but an unknown controller drops the whole
    // map.
    void ReadMap(pugi::xml_node node) {
        ControllerMap map;
        const auto controller = FromString<ControllerType>(node.attribute("controller").as_string());
        if (!controller) return Complain(node, "expected a controller: Keyboard, Mouse, Joystick or Custom");
        map.controller = *controller;
        map.layoutId = node.attribute("layout").as_int();

        for (const pugi::xml_node element : node.children()) ReadElement(element, map);

        // The map is added once for each category that it names.
        std::istringstream categories(node.attribute("category").as_string());
        std::string category;
        // "A, B" gives "A" and then "B", as std::ws drops the space after the comma. An unknown
        // name ends the loop, but copies made for the names before it stay.
        do {
            std::getline(categories >> std::ws, category, ',');
            const auto found = std::ranges::find(made.categories, category, &MapCategory::name);
            if (found == made.categories.end()) return Complain(node, "there is no category '" + category + "'");
            map.categoryId = found->id;
            made.maps.push_back(map);
        } while (!categories.eof());
    }

    void ReadElement(pugi::xml_node node, ControllerMap& map) {
        // 1. The action, followed by its direction.
        std::string action = node.attribute("action").as_string();
        // "Turn -" becomes the action "Turn" in the negative direction; "Turn +" and plain "Turn"
        // both mean the positive one.
        const bool negative = action.ends_with(" -");
        if (negative || action.ends_with(" +")) action.resize(action.size() - 2);
        const auto found = std::ranges::find(made.actions, action, &InputAction::name);
        if (found == made.actions.end()) return Complain(node, "there is no action '" + action + "'");

        // 2. The key, button or axis that drives it.
        const std::string name = node.attribute("name").as_string();
        const bool isAxis = node.name() == std::string("axis");
        // A keyboard map identifies its input by key and leaves the index at -1; the others use
        // the index and leave the key at None. So it is a mistake only if both are unset.
        const Key key = map.controller == ControllerType::Keyboard ? KeyNamed(name) : Key::None;
        const int element = map.controller == ControllerType::Keyboard ? -1 : Element(map.controller, isAxis, name);
        if (key == Key::None && element < 0) return Complain(node, ToString(map.controller) + " has no " + node.name() + " '" + name + "'");

        const AxisContribution direction = negative ? AxisContribution::Negative : AxisContribution::Positive;
        ActionElementMap& elementMap = map.CreateElementMap(found->id, direction, key);
        elementMap.element = element;
        elementMap.isAxis = isAxis;
        elementMap.inverted = node.attribute("inverted").as_bool();
    }

    // The index of a button or axis on its controller; -1 if it doesn't exist.
    int Element(ControllerType controller, bool isAxis, const std::string& name) const {
        const auto place = [&name](const auto& names, auto... projection) {
            const auto found = std::ranges::find(names, name, projection...);
            return found == std::end(names) ? -1 : int(found - std::begin(names));
        };
        // SDL returns -1 for a name that it doesn't know, which is also this method's own answer.
        if (controller == ControllerType::Joystick && isAxis) return SDL_GameControllerGetAxisFromString(name.c_str());
        if (controller == ControllerType::Joystick) return SDL_GameControllerGetButtonFromString(name.c_str());

        // The order must match InputPlayer::ElementValue, which reads mouse axis 0 as x, 1 as y
        // and the rest as the wheel.
        static const std::string mouseAxes[] = {"x", "y", "wheel"}, mouseButtons[] = {"left", "middle", "right"};
        if (controller == ControllerType::Mouse) return place(isAxis ? mouseAxes : mouseButtons);

        if (made.customControllers.empty()) return -1;  // custom means the touch controls, of which there is one
        const CustomController& custom = made.customControllers[0];
        return place(isAxis ? custom.axes : custom.buttons, &CustomController::Element::name);
    }

    const std::string& text;
    const std::string& file;
    InputConfiguration made;
};
}

InputConfiguration InputConfiguration::Parse(const std::string& text, const std::string& file) {
    return Reader(text, file).Read();
}
