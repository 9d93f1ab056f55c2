#include "engine/input/Key.h"

#include <SDL_keyboard.h>

#include <cstdlib>

std::string KeyName(Key key) {
    const char* name = SDL_GetScancodeName(SDL_Scancode(key));
    return *name ? name : key == Key::None ? "None" : "Key " + std::to_string(int(key));
}

// Keyboards with non-Latin letters also have Latin ones printed on them, in the positions that KeyName gives. The A key tells which kind of
// keyboard it is. Other keys may give ASCII characters even there, as W gives an apostrophe on a Hebrew keyboard. SDL numbers keys that
// have no character from the mask on.
std::string KeyCaption(Key key) {
    const SDL_Keycode character = SDL_GetKeyFromScancode(SDL_Scancode(key));
    const bool isLatin = SDL_GetKeyFromScancode(SDL_SCANCODE_A) < 127;
    return isLatin && character > ' ' && character < SDLK_SCANCODE_MASK ? SDL_GetKeyName(character) : KeyName(key);
}

Key KeyNamed(std::string_view name) {
    if (name.starts_with("Key ")) {
        const int number = std::atoi(std::string(name.substr(4)).c_str());
        return number > 0 && number < keyCount ? Key(number) : Key::None;
    }
    return Key(SDL_GetScancodeFromName(std::string(name).c_str()));
}
