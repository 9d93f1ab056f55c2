#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class TiledSprite;

// Full cells, then empty ones: the tiled sprites on its children "Filled" and "Empty".
class ProgressBarQuantized : public Component {
public:
    int position = 0, size = 1;
    Ref<SceneObject> center;  // an object that is kept in the middle of the bar

    void WhenWoken() override;

    // Spare: nothing calls these.
    int Position() const { return position; }
    void Position(int filledCells);
    int Size() const { return size; }
    void Size(int cells);
    const Ref<TiledSprite>& EmptyPart() const { return emptyPart; }
    void EmptyPart(Ref<TiledSprite> part) { emptyPart = std::move(part); }

private:
    void Repaint();

    Ref<TiledSprite> filledPart, emptyPart;
    Vec3 startPos;
};
