#include "engine/content/SceneText.h"

#include <algorithm>
#include <cctype>
#include <cstring>

#include "engine/content/SceneRepeats.h"

std::string Value::Describe() const {
    std::string all;
    switch (kind) {
        case Kind::Word:
            all = text;
            break;
        case Kind::Text:
            all = '"' + text + '"';
            break;
        case Kind::List:
            for (const Value& item : items) all += (all.empty() ? "" : " ") + item.Describe();
            all = '[' + all + ']';
            break;
        case Kind::Record:
            for (const auto& [name, value] : members) all += (all.empty() ? "" : " ") + name + "=" + value.Describe();
            all = '{' + all + '}';
            break;
    }
    return all.size() > 60 ? all.substr(0, 57) + "..." : all;
}

namespace {
constexpr int maxDepth = 100;  // of nested objects and values, so that a damaged file can't exhaust the stack

// Parses line by line. While a bracket is open, a line continues on the next one.
class Reader {
public:
    Reader(const std::string& file, std::string_view text) : file(file), text(text) {}

    SceneText Read() {
        SceneText scene;
        scene.file = file;
        // The next line's possible parents, with their indents. The pointers stay valid: a new object moves only its siblings in memory,
        // and those have left this list.
        std::vector<std::pair<int, SceneNode*>> open;

        for (int indent; NextLine(indent);) {
            // A line that begins with '+' or a setting continues the object above it that is less indented. Any other line is an object.
            if (Accept('+')) {
                ReadParts(Innermost(open, indent).parts);
            } else if (indent == 0 && AcceptWord("parameter")) {
                scene.parameters.push_back(ReadParameter());
            } else if (StartsSetting()) {
                SceneNode& node = Innermost(open, indent);
                ReadSettings(node.parts.empty() ? node.settings : node.parts.back().settings);
                if (Accept('+')) ReadParts(node.parts);
            } else {
                while (!open.empty() && open.back().first >= indent) open.pop_back();
                if (open.size() > maxDepth) Fail("objects stand too deep in one another");
                auto& siblings = open.empty() ? scene.roots : open.back().second->children;
                siblings.push_back(ReadNode());
                open.emplace_back(indent, &siblings.back());
            }
            SkipBlanks();
            if (at < text.size() && text[at] != '\n') Fail("expected the end of the line, found '" + Rest() + "'");
        }
        return scene;
    }

private:
    [[noreturn]] void Fail(std::string what) const {
        if (!brackets.empty()) what += ", inside the bracket that opens in line " + std::to_string(brackets.back());
        throw ContentMistake(file, line, what);
    }

    std::string Rest() const {
        const std::string_view rest = text.substr(at, text.find('\n', at) - at);
        return std::string(rest.substr(0, 40));
    }

    // Moves to the next line that isn't empty. A comment begins with '#' at the start of a line or after a space.
    bool NextLine(int& indent) {
        while (at < text.size()) {
            if (text[at] == '\n') {
                ++at;
                ++line;
            }
            const size_t start = at;
            at = std::min(text.find_first_not_of(' ', at), text.size());
            indent = int(at - start);
            if (at < text.size() && text[at] == '\t') Fail("indent with blanks, not with tabs");
            SkipBlanks();
            if (at < text.size() && text[at] != '\n') return true;
        }
        return false;
    }

    void SkipBlanks() {
        while (at < text.size()) {
            const char c = text[at];
            if (c == '#' && (at == 0 || std::isspace(static_cast<unsigned char>(text[at - 1]))) && !IsColour()) {
                while (at < text.size() && text[at] != '\n') ++at;
            } else if (c == ' ' || c == '\r' || (c == '\n' && !brackets.empty())) {
                if (c == '\n') ++line;
                ++at;
            } else {
                return;
            }
        }
    }

    // In a list, a colour may follow a space: [#FF0000 #00FF00].
    bool IsColour() const {
        if (brackets.empty()) return false;
        size_t end = at + 1;
        while (end < text.size() && std::isxdigit(static_cast<unsigned char>(text[end]))) ++end;
        const size_t digits = end - at - 1;
        return (digits == 6 || digits == 8) &&
               (end == text.size() || std::string_view(" ]}\r\n").find(text[end]) != std::string_view::npos);
    }

    bool Accept(char c) {
        SkipBlanks();
        if (at >= text.size() || text[at] != c) return false;
        ++at;
        return true;
    }

    bool AcceptWord(std::string_view word) {
        if (text.substr(at, word.size() + 1) != std::string(word) + ' ') return false;
        at += word.size();
        return true;
    }

    static bool IsNameCharacter(char c) { return c && !std::isspace(static_cast<unsigned char>(c)) && !std::strchr("=:+[]{}\"", c); }

    std::string ReadName(const char* expected) {
        SkipBlanks();
        if (at < text.size() && text[at] == '"') return ReadText();  // a name with spaces or special characters
        const size_t start = at;
        while (at < text.size() && IsNameCharacter(text[at])) ++at;
        if (at == start) Fail(std::string("expected ") + expected + ", found '" + Rest() + "'");
        return std::string(text.substr(start, at - start));
    }

    std::string ReadText() {
        std::string read;
        for (++at; at < text.size() && text[at] != '"' && text[at] != '\n'; ++at) {
            if (text[at] != '\\' || at + 1 >= text.size())
                read += text[at];
            else
                read += text[++at] == 'n' ? '\n' : text[at];
        }
        if (at >= text.size() || text[at] != '"') Fail("a text lacks its closing quotation mark");
        ++at;
        return read;
    }

    bool StartsSetting() const {
        size_t end = at;
        while (end < text.size() && IsNameCharacter(text[end])) ++end;
        return end > at && end < text.size() && text[end] == '=';
    }

    SceneNode& Innermost(std::vector<std::pair<int, SceneNode*>>& open, int indent) {
        while (!open.empty() && open.back().first >= indent) open.pop_back();
        if (open.empty()) Fail("this belongs below an object: indent it");
        return *open.back().second;
    }

    SceneNode ReadNode() {
        SceneNode node;
        node.line = line;
        node.name = ReadName("an object's name");
        ReadSettings(node.settings);
        if (Accept(':')) ReadParts(node.parts);
        return node;
    }

    void ReadParts(std::vector<ScenePart>& parts) {
        do {
            ScenePart part;
            SkipBlanks();
            part.line = line;
            part.kind = ReadName("a component or template");
            ReadSettings(part.settings);
            parts.push_back(std::move(part));
        } while (Accept('+'));
    }

    void ReadSettings(std::vector<Setting>& settings) {
        for (SkipBlanks(); StartsSetting(); SkipBlanks()) {
            Setting setting;
            setting.line = line;
            setting.name = ReadName("a field");
            ++at;  // '='
            setting.value = ReadValue(0);
            settings.push_back(std::move(setting));
        }
    }

    Value ReadValue(int depth) {
        if (depth > maxDepth) Fail("values stand too deep in one another");
        Value value;
        value.line = line;
        const char first = at < text.size() ? text[at] : '\n';
        if (first == '"') {
            value.kind = Value::Kind::Text;
            value.text = ReadText();
        } else if (first == '[') {
            value.kind = Value::Kind::List;
            ReadBracketed(']', [&] { value.items.push_back(ReadValue(depth + 1)); });
        } else if (first == '{') {
            value.kind = Value::Kind::Record;
            ReadBracketed('}', [&] {
                std::string name = ReadName("a field");
                if (at >= text.size() || text[at] != '=') Fail("expected '=' after '" + name + "'");
                ++at;
                value.members.push_back({std::move(name), ReadValue(depth + 1)});
            });
        } else {
            const size_t start = at;
            while (at < text.size() && !std::isspace(static_cast<unsigned char>(text[at])) && !std::strchr("[]{}\"", text[at])) ++at;
            if (at == start) Fail("expected a value, found '" + Rest() + "'");
            value.text = text.substr(start, at - start);
        }
        return value;
    }

    template <class F>
    void ReadBracketed(char end, const F& readItem) {
        ++at;
        brackets.push_back(line);
        while (!Accept(end)) readItem();
        brackets.pop_back();
    }

    Parameter ReadParameter() {
        Parameter parameter;
        parameter.line = line;
        parameter.name = ReadName("a parameter's name");
        if (!Accept('=')) Fail("expected '=' after '" + parameter.name + "'");
        for (SkipBlanks(); at < text.size() && text[at] != '\n'; SkipBlanks())
            parameter.targets.push_back(ReadName("a field inside the template"));
        if (parameter.targets.empty()) Fail("expected a field inside the template, such as Label.Text.text");
        return parameter;
    }

    const std::string& file;
    std::string_view text;
    size_t at = 0;
    int line = 1;
    std::vector<int> brackets;  // the lines in which the open ones begin
};
}

SceneText SceneText::Read(std::string file, std::string_view text) {
    SceneText scene = Reader(file, text).Read();
    WriteOutRepeats(scene);  // such as a row of fences
    return scene;
}
