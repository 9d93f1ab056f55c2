#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// The text form of scenes and templates. Each line is an object, and lines that are indented further are its children:
//
//     Menu at=960,540
//         btnToBattle at=0,-300 : BigButton text="lblToBattle" click=Hangar2D#ButtonClick
//
// content/SCENES.md describes the whole format. This file only parses it; names are checked when objects are built.

// A mistake in a content file, reported to its author.
class ContentMistake : public std::runtime_error {
public:
    ContentMistake(const std::string& file, int line, const std::string& text)
        : runtime_error(file + ":" + std::to_string(line) + ": " + text) {}
};

struct NamedValue;

struct Value {
    enum class Kind { Word, Text, List, Record };

    Kind kind = Kind::Word;
    std::string text;                 // of a word or a text
    std::vector<Value> items;         // of a list
    std::vector<NamedValue> members;  // of a record
    int line = 0;

    std::string Describe() const;  // as it stood in the file, shortened
};

struct NamedValue {
    std::string name;
    Value value;
};

struct Setting {
    std::string name;
    Value value;
    int line = 0;
};

// A component, or the template that an object is made from.
struct ScenePart {
    std::string kind;
    std::vector<Setting> settings;
    int line = 0;
};

struct SceneNode {
    std::string name;
    std::vector<Setting> settings;  // of the object itself: at, turn, scale, layer, tag, active
    std::vector<ScenePart> parts;
    std::vector<SceneNode> children;
    int line = 0;
};

// A name through which a template lets its users set fields inside it.
struct Parameter {
    std::string name;
    std::vector<std::string> targets;  // "Label.TextMesh.text", ".ClickableItem.click"
    int line = 0;
};

struct SceneText {
    std::string file;
    std::vector<Parameter> parameters;
    std::vector<SceneNode> roots;

    static SceneText Read(std::string file, std::string_view text);  // throws ContentMistake
};
