#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class TiledSprite;

// A row of full cells followed by empty ones, drawn by the tiled sprites of its children "Filled" and "Empty".
class ProgressBarQuantized : public Component {
public:
    int position = 0, size = 1;  // the number of full cells, and of all cells
    Ref<SceneObject> center;     // an object to keep in the middle of the bar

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
