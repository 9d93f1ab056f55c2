/*
 * Loads collections by name once and keeps them, each with a table of pictures that is read at
 * once and a texture that is read only when drawn. WithPicture goes through Load for the tables it
 * searches, so they stay loaded too. Collections made directly with a constructor don't enter that
 * cache.
 */
#include "engine/sprites/SpriteCollection.h"

#include <map>

#include "engine/content/ContentError.h"
#include "engine/content/Resources.h"
#include "engine/device/Log.h"

std::string SpriteCollection::platform = "2x";

static const std::string folder = "Sprites/", tableType = "sprites";

static SpriteTable ReadTable(const std::string& name) {
    try {
        if (const auto json = Resources::Read(folder + name, tableType)) return SpriteTable::Parse(*json);
        Log::Error("There is no sprite collection '" + name + "'");
    } catch (const ContentError& error) {
        Log::Error("Sprite collection '" + name + "' is damaged: " + error.what());
    }
    return {};
}

// It is read when it is first drawn, at the resolution set by then.
static Shared<Texture> TextureOf(const std::string& name) {
    return Shared<Texture>::Make(
        name,
        [name]() -> Image {
            const auto file = Resources::Read(folder + SpriteCollection::platform + "/" + name, "png");
            return file ? Image::Decode(std::as_bytes(std::span(*file))) : Image{};
        },
        Sampling{.premultiplied = true});
}

Shared<SpriteCollection> SpriteCollection::Load(const std::string& name) {
    static std::map<std::string, Shared<SpriteCollection>> loaded;
    Shared<SpriteCollection>& collection = loaded[name];
    // A failed read is kept too, as a collection with an empty table, so its error is logged once
    // and not at each call.
    if (!collection) collection = Shared<SpriteCollection>::Make(name, TextureOf(name), ReadTable(name));
    return collection;
}

Shared<SpriteCollection> SpriteCollection::WithPicture(const std::string& picture) {
    Shared<SpriteCollection> found;
    for (const std::string& path : Resources::Paths(folder, tableType)) {
        const auto collection = Load(path.substr(folder.size()));
        if (!collection->Find(picture)) continue;
        // The search goes on after the first match, since a second one makes the name ambiguous
        // and the result none.
        if (found) {
            Log::Error("Both " + found->name + " and " + collection->name + " have a picture '" + picture + "': name the collection");
            return {};
        }
        found = collection;
    }
    return found;
}

SpriteCollection::SpriteCollection(std::string name, Shared<::Texture> texture, SpriteTable pictures)
    : name(std::move(name)), texture(std::move(texture)), table(std::move(pictures)) {}

SpriteCollection::SpriteCollection(std::string name, Shared<::Texture> whole, Vec2 size, Vec2 anchor)
    : name(std::move(name)), texture(std::move(whole)) {
    // Half a texel inside the edges, because a repeating texture would blend each edge with the opposite one. y counts from the top row.
    const Vec2 edge{0.5f / float(texture->Width()), 0.5f / float(texture->Height())};
    // The vertical range is turned round, since it starts at the lower left corner: a texture 100
    // texels high runs from 0.995 to 0.005.
    table.sprites.push_back({"whole", size, anchor, {edge.x, 1 - edge.y}, {1 - edge.x, edge.y}});
}

void SpriteCollection::UnloadTextures() {
    texture->Unload();
    // Unloading alone wouldn't last, as drawing reads the texture again; the flag makes Texture()
    // null until it is cleared.
    unloaded = true;
}

void SpriteCollection::ReloadTextures() {
    unloaded = false;
}
