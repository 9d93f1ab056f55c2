#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/SpriteTable.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/objects/Shared.h"

// Pictures that share a texture. Scene data names a collection by its folder: `collection=HangarGui`.
class SpriteCollection {
public:
    using Picture = SpriteTable::Sprite;

    // "1x" or "2x", the resolution of all textures. Set it before the first one is drawn. Sizes on the screen don't depend on it.
    static std::string platform;

    static Shared<SpriteCollection> Load(const std::string& name);            // stays loaded; a missing one is logged, and empty
    static Shared<SpriteCollection> WithPicture(const std::string& picture);  // none if no collection has it, or several

    // Creates a collection while the game runs, from any texture.
    SpriteCollection(std::string name, Shared<Texture> texture, SpriteTable pictures);
    SpriteCollection(std::string name, Shared<Texture> whole, Vec2 size, Vec2 anchor = {0.5f, 0.5f});  // one picture, "whole"

    const std::string name;
    const std::vector<Picture>& Pictures() const { return table.sprites; }
    const Picture* Find(std::string_view picture) const { return table.Find(picture); }

    void UnloadTextures();                                                       // its sprites draw nothing until ReloadTextures()
    void ReloadTextures();                                                       // the texture is read again when it is next drawn
    const ::Texture* Texture() const { return unloaded ? nullptr : &*texture; }  // to draw with

private:
    Shared<::Texture> texture;
    SpriteTable table;
    bool unloaded = false;
};
