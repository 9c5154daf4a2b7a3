// Draws one line around the places of a match that the player could make, or around a place that is worth a tool. Goes on a
// node with a LineRenderer; found through the scene's registry.
#pragma once

#include "engine/draw/LineRenderer.h"
#include "level/session/FMInGameCycleController.h"

namespace game {

class CellPositionMoveHintManager : public Scriptlet {
public:
    float gap = 0.05f;   // between the lines of two neighbours, in the world
    float corner = 0.1f; // so much of a side is cut off there, as a part of it

    // An unhidable one isn't replaced until somebody hides it.
    void showHint(const CellPositions& figure, bool isUnhidable = false);
    void hideHint();
    bool isShown() const { return line_->isEnabled(); }

    // Around places of a grid, against the clock, with cut corners. Those that don't touch the first one stay outside.
    static std::vector<Vec2> outline(std::vector<IntVector2> places, Vec2 cell, float gap, float corner);

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<CellPositionMoveHintManager>&);

private:
    Ref<LineRenderer> line_;
    bool isUnhidable_ = false;
};

}
