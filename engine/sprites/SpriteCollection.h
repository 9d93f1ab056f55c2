#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/SpriteTable.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/objects/Shared.h"

// Pictures that share a texture. In scene data it is named by its folder: `collection=HangarGui`.
class SpriteCollection {
public:
    using Picture = SpriteTable::Sprite;

    // "1x" or "2x", the resolution of all textures; set it before the first is drawn. Sizes on the screen are the same.
    static std::string platform;

    static Shared<SpriteCollection> Load(const std::string& name);            // stays loaded; one that is missing is logged and empty
    static Shared<SpriteCollection> WithPicture(const std::string& picture);  // none when no collection or several have it

    // Made while the game runs, over a texture of any kind.
    SpriteCollection(std::string name, Shared<Texture> texture, SpriteTable pictures);
    SpriteCollection(std::string name, Shared<Texture> whole, Vec2 size, Vec2 anchor = {0.5f, 0.5f});  // one picture, "whole"

    const std::string name;
    const std::vector<Picture>& Pictures() const { return table.sprites; }
    const Picture* Find(std::string_view picture) const { return table.Find(picture); }

    void UnloadTextures();  // its sprites stay and draw nothing until the textures come back
    void ReloadTextures();  // each when it is next drawn
    const ::Texture* Texture() const { return unloaded ? nullptr : &*texture; }  // to draw with

private:
    Shared<::Texture> texture;
    SpriteTable table;
    bool unloaded = false;
};
