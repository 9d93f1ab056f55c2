#include "engine/input/Key.h"

#include <SDL_keyboard.h>

std::string KeyName(Key key) {
    const char* name = SDL_GetScancodeName(SDL_Scancode(key));
    return *name ? name : key == Key::None ? "None" : "Key " + std::to_string(int(key));
}

// Keyboards whose letters aren't Latin bear Latin ones too, at the places that KeyName tells. The A key shows which kind it is,
// for other keys may give plain signs even there: a Hebrew W an apostrophe. Keys without any sign have SDL's numbers from the mask on.
std::string KeyCaption(Key key) {
    const SDL_Keycode sign = SDL_GetKeyFromScancode(SDL_Scancode(key));
    const bool isLatin = SDL_GetKeyFromScancode(SDL_SCANCODE_A) < 127;
    return isLatin && sign > ' ' && sign < SDLK_SCANCODE_MASK ? SDL_GetKeyName(sign) : KeyName(key);
}

Key KeyNamed(std::string_view name) {
    if (name.starts_with("Key ")) {
        const int number = std::atoi(std::string(name.substr(4)).c_str());
        return number > 0 && number < keyCount ? Key(number) : Key::None;
    }
    return Key(SDL_GetScancodeFromName(std::string(name).c_str()));
}
