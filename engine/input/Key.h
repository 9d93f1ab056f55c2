#pragma once

#include <string>
#include <string_view>

// A key by its position on the keyboard, with its USB number. Any number below keyCount is a key; these are the ones that the game names.
enum class Key {
    None = 0,
    A = 4,
    D = 7,
    E = 8,
    Q = 20,
    S = 22,
    W = 26,
    X = 27,
    Z = 29,
    Return = 40,
    Escape = 41,
    Backspace = 42,
    Tab = 43,
    Space = 44,
    Delete = 76,
    Right = 79,
    Left = 80,
    Down = 81,
    Up = 82,
    KeypadEnter = 88,
    LeftControl = 224,
    LeftShift = 225,
    LeftAlt = 226,
    RightControl = 228,
    RightShift = 229,
    RightAlt = 230
};
inline constexpr int keyCount = 512;

std::string KeyName(Key key);         // "Space"; "None" for no key. The same on all keyboards, so it can be stored
std::string KeyCaption(Key key);      // as printed on the player's own keyboard: a French one has "Z" where others have "W"
Key KeyNamed(std::string_view name);  // ignores case; None if there is no such key
