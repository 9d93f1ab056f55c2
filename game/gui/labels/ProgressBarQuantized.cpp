#include "game/gui/labels/ProgressBarQuantized.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TiledSprite.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"

SCENE_CLASS(ProgressBarQuantized, Component, position, size, center)

static constexpr int cellsOfFullBar = 10;  // a shorter bar is centred where a full one would be, except in Drovane

static Ref<TiledSprite> PartOf(const SceneObject& bar, const char* name) {
    const auto child = bar.Child(name);
    return child ? child->Get<TiledSprite>() : Ref<TiledSprite>();
}

static Vec2 CellOf(TiledSprite& part) {
    return part.PictureSize() * Vec2{part.scale.x, part.scale.y};
}

void ProgressBarQuantized::WhenWoken() {
    filledPart = PartOf(object, "Filled");
    emptyPart = PartOf(object, "Empty");
    if (!filledPart || !emptyPart) return object.Active(false);
    startPos = object.pose.position;
    Repaint();
}

void ProgressBarQuantized::Position(int filledCells) {
    position = filledCells;
    Repaint();
}

void ProgressBarQuantized::Size(int cells) {
    size = cells;
    if (filledPart && !GameData::IsGame(Game::Drovane))
        object.pose.position = startPos + Vec3{CellOf(*filledPart).x * float(cellsOfFullBar - size) / 2, 0, 0};
    Repaint();
}

void ProgressBarQuantized::Repaint() {
    if (!filledPart || !emptyPart) return;  // not woken yet, or a child is missing
    size = std::max(size, 0);
    position = std::clamp(position, 0, size);

    const Vec2 filledCell = CellOf(*filledPart), emptyCell = CellOf(*emptyPart);
    const float filled = filledCell.x * float(position), empty = emptyCell.x * float(size - position);
    filledPart->dimensions = {filled / filledPart->scale.x, filledPart->PictureSize().y};
    emptyPart->dimensions = {empty / emptyPart->scale.x, emptyPart->PictureSize().y};
    emptyPart->object.pose.position = filledPart->object.pose.position + Vec3{filled, 0, 0};
    if (!center) return;
    const Vec3 place = center->Position();
    center->Position({filledPart->object.Position().x + (filled + empty) / 2, place.y, place.z});
}
