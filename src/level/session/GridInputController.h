// Turns touches on the board into swaps: a drag beyond a part of a cell, or one tap on each of two neighbours. A second
// tap on the same bonus fires it.
#pragma once

#include "level/session/grid/InGameGrid.h"

namespace game {

class GridInputController : public Scriptlet {
public:
    float shuffleTreshold = 0.3f; // of a cell

    void Init(Ref<InGameGrid> grid, Lockable& lock);

    Event<Ref<CellPosition>, Ref<CellPosition>> finishSelectionEventHandler;
    Event<Ref<CellPosition>> doubleTapUsedEvent;

    void onFrame() override;
    static void describe(Describe<GridInputController>&);

private:
    CellPosition* under(Vec2 screenPoint) const;
    void press(Vec2 point);
    void drag(Vec2 point);
    void select(CellPosition* position);
    void swap(CellPosition& other);

    Ref<InGameGrid> grid_;
    Lockable* lock_ = nullptr; // lives as long as the session, of which this is a part
    Ref<CellPosition> selected_;
    Vec2 pressedAt_; // in the world
    int finger_ = -1;
    bool wasSelected_ = false; // before this touch
};

}
