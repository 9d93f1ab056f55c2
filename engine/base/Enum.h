#pragma once

#include <algorithm>
#include <cctype>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/ForEach.h"

// An enumeration that converts to and from text:
//     ENUM(Interface, Drovane, Quillon, Pemzik)      ToString(Interface::Quillon) == "Quillon"
//     FromString<Interface>("quillon")               ignores case; none for an unknown name
// Entries may have values: ENUM(AdsShowingMode, BeforeBattle = 1, AfterBattle = 2). Combine flags with | and test them with &.
// Inside a class, use INNER_ENUM.
struct EnumEntry {
    std::string_view name;
    long long value;
};

#define ENUM(Type, ...) ENUM_AS(inline, Type, __VA_ARGS__)
#define INNER_ENUM(Type, ...) ENUM_AS(friend, Type, __VA_ARGS__)

#define ENUM_AS(linkage, Type, ...)                                                   \
    enum class Type { __VA_ARGS__ };                                                  \
    [[maybe_unused]] linkage std::span<const EnumEntry> EnumEntries(Type) {           \
        static const EnumEntry entries[] = {FOR_EACH(ENUM_ENTRY, Type, __VA_ARGS__)}; \
        return entries;                                                               \
    }                                                                                 \
    [[maybe_unused]] linkage const char* EnumName(Type) {                             \
        return #Type;                                                                 \
    }
// An entry may be "A = 5". Its text gives the name. As an expression it assigns 5 to an EnumValue, which ignores the assignment and keeps
// the entry itself.
#define ENUM_ENTRY(Type, entry) {EnumEntryName(#entry), static_cast<long long>(((EnumValue<Type>)Type::entry).value)},

template <class E>
struct EnumValue {
    E value;
    constexpr EnumValue(E value) : value(value) {}
    constexpr const EnumValue& operator=(long long) const { return *this; }
};

constexpr std::string_view EnumEntryName(std::string_view entry) {
    return entry.substr(0, entry.find_first_of(" ="));
}

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) { EnumEntries(e); };

template <NamedEnum E>
std::string ToString(E value) {
    for (const EnumEntry& entry : EnumEntries(value))
        if (entry.value == static_cast<long long>(value)) return std::string(entry.name);
    return std::to_string(static_cast<long long>(value));
}

template <NamedEnum E>
std::optional<E> FromString(std::string_view name) {
    const auto same = [](char a, char b) {
        return std::tolower(static_cast<unsigned char>(a)) == std::tolower(static_cast<unsigned char>(b));
    };
    for (const EnumEntry& entry : EnumEntries(E{}))
        if (std::equal(entry.name.begin(), entry.name.end(), name.begin(), name.end(), same)) return static_cast<E>(entry.value);
    return {};
}

// The result of `flags & Flag`: true if they share a bit, and usable as flags itself.
template <NamedEnum E>
struct SharedFlags {
    E value;
    constexpr explicit operator bool() const { return static_cast<long long>(value) != 0; }
    constexpr operator E() const { return value; }
};
template <NamedEnum E>
constexpr E operator|(E a, E b) {
    return static_cast<E>(static_cast<long long>(a) | static_cast<long long>(b));
}
template <NamedEnum E>
constexpr SharedFlags<E> operator&(E a, E b) {
    return {static_cast<E>(static_cast<long long>(a) & static_cast<long long>(b))};
}
