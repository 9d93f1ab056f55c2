#include "engine/data/FieldType.h"

#include <algorithm>
#include <charconv>

#include "engine/data/Templates.h"

void ThrowExpected(const std::string& expected, const Value& found, const ReadingFor& object) {
    throw ContentMistake(object.file, found.line, "expected " + expected + ", found " + found.Describe());
}

bool ReadNumber(double& to, const Value& from) {
    if (from.kind != Value::Kind::Word) return false;
    const char* end = from.text.data() + from.text.size();
    const auto [stop, error] = std::from_chars(from.text.data(), end, to);
    return error == std::errc{} && stop == end;
}

bool ReadNumbers(float* to, int least, int most, const Value& from) {
    if (from.kind != Value::Kind::Word) return false;
    const char *at = from.text.data(), *end = at + from.text.size();
    for (int i = 0; i < most; ++i) {
        const auto [stop, error] = std::from_chars(at, end, to[i]);
        if (error != std::errc{}) return false;
        at = stop;
        if (at == end) return i + 1 >= least;
        if (*at++ != ',') return false;
    }
    return false;
}

bool ReadColour(Colour& to, const Value& from) {
    const std::string& text = from.text;
    if (from.kind != Value::Kind::Word || (text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
    unsigned bits = 0;
    const auto [stop, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
    if (error != std::errc{} || stop != text.data() + text.size()) return false;
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    to = {(bits >> 24) / 255.f, (bits >> 16 & 0xFF) / 255.f, (bits >> 8 & 0xFF) / 255.f, (bits & 0xFF) / 255.f};
    return true;
}

bool ReadEnum(long long& to, const Value& from, std::span<const EnumEntry> entries) {
    if (from.kind != Value::Kind::Word) return false;
    to = 0;
    for (size_t at = 0; at <= from.text.size();) {  // flags are written as "A|B"
        const size_t end = std::min(from.text.find('|', at), from.text.size());
        const auto found = std::ranges::find(entries, std::string_view(from.text).substr(at, end - at), &EnumEntry::name);
        if (found == entries.end()) return false;
        to |= found->value;
        at = end + 1;
    }
    return true;
}

namespace {
// Whether the object's own path ends in `path`, as "A/Box/Face" ends in "Box/Face".
bool EndsIn(Ref<SceneObject> object, std::string_view path) {
    while (object) {
        const size_t slash = path.rfind('/');
        if (object->name != path.substr(slash == std::string_view::npos ? 0 : slash + 1)) return false;
        if (slash == std::string_view::npos) return true;
        path = path.substr(0, slash);
        object = object->Parent();
    }
    return false;
}

// The object itself; otherwise the one at exactly that path below it; otherwise one further down whose path ends in it. Sets `several` if
// more than one matches.
Ref<SceneObject> FindFrom(const Ref<SceneObject>& top, const std::string& path, bool& several) {
    if (EndsIn(top, path)) return top;
    const auto steps = std::ranges::count(path, '/') + 1;
    std::vector<Ref<SceneObject>> near, far;
    for (auto& one : top->Below(HiddenToo)) {
        if (!EndsIn(one, path)) continue;
        Ref<SceneObject> above = one;
        for (auto i = 0; i < steps && above; ++i) above = above->Parent();
        (above == top ? near : far).push_back(one);
    }
    const auto& found = near.empty() ? far : near;
    several |= found.size() > 1;
    return found.empty() ? Ref<SceneObject>{} : found.front();
}
}

bool RecordInfo::Describe(std::string itsName, std::initializer_list<Member> members) {
    name = std::move(itsName);
    for (const Member& member : members) fields.push_back(member.field);
    return true;
}

void RecordInfo::Read(void* record, const Value& from, const ReadingFor& object) const {
    for (const auto& [member, value] : from.members) {
        const auto field = std::ranges::find(fields, member, &Field::name);
        if (field == fields.end()) throw ContentMistake(object.file, value.line, name + " has no field '" + member + "'");
        field->type->read(field->in(record), value, object);
    }
}

void RecordInfo::Repoint(void* record) const {
    for (const Field& field : fields)
        if (field.type->repoint) field.type->repoint(field.in(record));
}

Ref<SceneObject> ReadingFor::Find(const Value& path) const {
    std::string rest = path.text;
    Ref<SceneObject> from = &object;
    if (rest == ".") return from;
    if (rest.starts_with("../") || rest == "..") {
        while (rest.starts_with("..")) {
            from = from->Parent();
            if (!from) throw ContentMistake(file, path.line, "'" + path.text + "' leads out of the scene");
            rest.erase(0, rest.size() > 2 ? 3 : 2);
        }
        if (rest.empty()) return from;
        if (Ref<SceneObject> exact = from->Child(rest)) return exact;
        throw ContentMistake(file, path.line, "there is no object '" + path.text + "'");
    }

    bool several = false;
    Ref<SceneObject> found;
    for (; from && !found; from = from->Parent()) found = FindFrom(from, rest, several);
    for (auto& root : Templates::RootsBeingBuilt())  // the other trees of the same scene
        if (!found) found = FindFrom(root, rest, several);
    if (several) throw ContentMistake(file, path.line, "several objects are called '" + rest + "': write more of the path");
    if (!found) throw ContentMistake(file, path.line, "there is no object '" + path.text + "'");
    return found;
}

Ref<SceneObject> ReadingFor::Template(const Value& name) const {
    const std::string path = name.text.substr(1);
    if (Ref<SceneObject> found = Templates::Load(path)) return found;
    throw ContentMistake(file, name.line, "there is no template '" + path + "'");
}

Binding ReadingFor::Operation(const Value& path) const {
    const size_t hash = path.text.find('#');
    if (hash == std::string::npos) throw ContentMistake(file, path.line, "expected object#Operation, found '" + path.text + "'");
    const std::string operation = path.text.substr(hash + 1);
    Value objectPath = path;
    objectPath.text = path.text.substr(0, hash);
    const Ref<SceneObject> target = objectPath.text.empty() ? Ref<SceneObject>(&object) : Find(objectPath);
    for (Component* component : target->Components())
        if (const ::Operation* found = component->Class().FindOperation(operation)) return {component, found};
    throw ContentMistake(file, path.line, "'" + target->Path() + "' has no operation '" + operation + "'");
}

void Binding::operator()(const Ref<Component>& control) const {
    if (!*this) return;
    try {
        operation->call(target.Pointer(), control);
    } catch (...) {
        target->LogFailure(operation->name.c_str());
    }
}
