#include "engine/input/ControllerMap.h"

#include <pugixml.hpp>

#include <algorithm>
#include <sstream>

ActionElementMap& ControllerMap::CreateElementMap(int actionId, AxisContribution pole, Key key) {
    int lastId = -1;
    for (const ActionElementMap& each : elementMaps) lastId = std::max(lastId, each.id);
    return elementMaps.emplace_back(ActionElementMap{.id = lastId + 1, .actionId = actionId, .axisContribution = pole, .key = key});
}

bool ControllerMap::ReplaceElementMap(int id, int actionId, AxisContribution pole, Key key) {
    const auto found = std::ranges::find(elementMaps, id, &ActionElementMap::id);
    if (found == elementMaps.end()) return false;
    *found = {.id = id, .actionId = actionId, .axisContribution = pole, .key = key};
    return true;
}

std::string ControllerMap::ToXml() const {
    pugi::xml_document document;
    pugi::xml_node map = document.append_child("ControllerMap");
    map.append_attribute("controller") = ToString(controller).c_str();
    map.append_attribute("categoryId") = categoryId;
    map.append_attribute("layoutId") = layoutId;
    for (const ActionElementMap& each : elementMaps) {
        pugi::xml_node node = map.append_child("element");
        node.append_attribute("id") = each.id;
        node.append_attribute("actionId") = each.actionId;
        if (each.axisContribution == AxisContribution::Negative) node.append_attribute("negative") = true;
        if (controller == ControllerType::Keyboard) node.append_attribute("key") = KeyName(each.key).c_str();
        if (each.element >= 0) node.append_attribute("element") = each.element;
        if (each.isAxis) node.append_attribute("axis") = true;
        if (each.inverted) node.append_attribute("inverted") = true;
    }
    std::ostringstream text;
    document.save(text);
    return text.str();
}

std::unique_ptr<ControllerMap> ControllerMap::FromXml(const std::string& text) {
    pugi::xml_document document;
    if (!document.load_string(text.c_str())) return {};
    const pugi::xml_node node = document.child("ControllerMap");
    const auto controller = FromString<ControllerType>(node.attribute("controller").as_string());
    if (!controller || !node.attribute("categoryId")) return {};

    auto map = std::make_unique<ControllerMap>();
    map->controller = *controller;
    map->categoryId = node.attribute("categoryId").as_int();
    map->layoutId = node.attribute("layoutId").as_int();
    for (const pugi::xml_node each : node.children("element")) {
        const std::string key = each.attribute("key").as_string();
        const bool isKnown = KeyNamed(key) != Key::None || key == KeyName(Key::None);
        if (*controller == ControllerType::Keyboard && !isKnown) return {};
        map->elementMaps.push_back(
            {.id = each.attribute("id").as_int(),
             .actionId = each.attribute("actionId").as_int(-1),
             .axisContribution = each.attribute("negative").as_bool() ? AxisContribution::Negative : AxisContribution::Positive,
             .key = KeyNamed(key),
             .element = each.attribute("element").as_int(-1),
             .isAxis = each.attribute("axis").as_bool(),
             .inverted = each.attribute("inverted").as_bool()});
    }
    return map;
}
