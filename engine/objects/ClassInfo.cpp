/*
 * Keeps a list of described classes and looks up their fields and operations by name. Describe
 * fills in a class and adds it to the list; the lookups then follow the base pointers up to a
 * class without a base.
 */
#include "engine/objects/ClassInfo.h"

#include <algorithm>
#include <cassert>

namespace {
std::vector<const ClassInfo*>& Described() {
    static std::vector<const ClassInfo*> classes;
    return classes;
}
}

bool ClassInfo::Describe(std::string itsName, const ClassInfo& itsBase, std::initializer_list<Member> members) {
    assert(!base && "a class has one SCENE_CLASS line");
    // A class that was its own base would make the lookups below run forever.
    assert(&itsBase != this);
    name = std::move(itsName);
    base = &itsBase;
    for (const Member& member : members) {
        // A member without a field name is taken for an operation, so each field needs a name.
        if (!member.field.name.empty())
            fields.push_back(member.field);
        else
            operations.push_back(member.operation);
    }
    Described().push_back(this);
    return true;
}

const ClassInfo* ClassInfo::Find(std::string_view name) {
    const auto found = std::ranges::find(Described(), name, &ClassInfo::name);
    return found == Described().end() ? nullptr : *found;
}

const Field* ClassInfo::FindField(std::string_view field) const {
    // Goes from the class upwards, so its own field hides one of the same name in a base.
    for (const ClassInfo* info = this; info; info = info->base) {
        const auto found = std::ranges::find(info->fields, field, &Field::name);
        if (found != info->fields.end()) return &*found;
    }
    return nullptr;
}

const Operation* ClassInfo::FindOperation(std::string_view operation) const {
    for (const ClassInfo* info = this; info; info = info->base) {
        const auto found = std::ranges::find(info->operations, operation, &Operation::name);
        if (found != info->operations.end()) return &*found;
    }
    return nullptr;
}

bool ClassInfo::Is(const ClassInfo& other) const {
    // Compares addresses, not names, and a class counts as itself.
    for (const ClassInfo* info = this; info; info = info->base)
        if (info == &other) return true;
    return false;
}
