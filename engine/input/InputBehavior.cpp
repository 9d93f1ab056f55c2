/*
 * Saves a player's behaviour as one XML element and reads it back; an attribute name has to be the
 * same in both methods, or its value is lost.
 */
#include "engine/input/InputBehavior.h"

#include "engine/math/Maths.h"

#include <pugixml.hpp>

#include <sstream>

std::string InputBehavior::ToXml() const {
    pugi::xml_document document;
    pugi::xml_node node = document.append_child("InputBehavior");
    node.append_attribute("id") = id;
    node.append_attribute("sensitivity") = sensitivity;
    node.append_attribute("deadZone") = deadZone;
    node.append_attribute("buttonThreshold") = buttonThreshold;
    std::ostringstream text;
    document.save(text);
    return text.str();
}

bool InputBehavior::FromXml(const std::string& text) {
    pugi::xml_document document;
    document.load_string(text.c_str());
    const pugi::xml_node node = document.child("InputBehavior");
    if (!node || node.attribute("id").as_int(-1) != id) return false;
    // An absent attribute keeps the current value, and the clamp limits a stored one: a
    // sensitivity of 25 becomes 10.
    sensitivity = Clamp(node.attribute("sensitivity").as_float(sensitivity), 0, 10);
    deadZone = Clamp(node.attribute("deadZone").as_float(deadZone), 0, 0.9f);
    buttonThreshold = Clamp(node.attribute("buttonThreshold").as_float(buttonThreshold), 0.01f, 1);
    return true;
}
