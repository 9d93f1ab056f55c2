#include "engine/content/SpriteTable.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/content/ContentError.h"

static nlohmann::ordered_json ToJson(Vec2 v) {
    return {v.x, v.y};
}
static Vec2 ToVec2(const nlohmann::json& json) {
    return {json.at(0), json.at(1)};
}

SpriteTable SpriteTable::Parse(std::string_view json) {
    SpriteTable table;
    try {
        const auto parsed = nlohmann::json::parse(json);
        for (const auto& entry : parsed.at("sprites")) {
            const auto& borders = entry.at("borders");
            table.sprites.push_back({entry.at("name"), ToVec2(entry.at("size")), ToVec2(entry.at("anchor")), ToVec2(entry.at("textureLow")),
                                     ToVec2(entry.at("textureHigh")), borders.at(0), borders.at(1), borders.at(2), borders.at(3)});
        }
    } catch (const std::exception& error) {
        throw ContentError(std::string("sprite table: ") + error.what());
    }
    std::ranges::sort(table.sprites, {}, &Sprite::name);
    return table;
}

std::string SpriteTable::Json() const {
    auto list = nlohmann::ordered_json::array();
    for (const Sprite& s : sprites)
        list.push_back({{"name", s.name},
                        {"size", ToJson(s.size)},
                        {"anchor", ToJson(s.anchor)},
                        {"textureLow", ToJson(s.textureLow)},
                        {"textureHigh", ToJson(s.textureHigh)},
                        {"borders", {s.left, s.right, s.bottom, s.top}}});
    return nlohmann::ordered_json{{"sprites", list}}.dump();
}

const SpriteTable::Sprite* SpriteTable::Find(std::string_view name) const {
    const auto found = std::ranges::lower_bound(sprites, name, {}, &Sprite::name);
    return found != sprites.end() && found->name == name ? &*found : nullptr;
}
