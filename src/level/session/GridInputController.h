// Turns touches on the board into swaps: a drag beyond a part of a cell, or one tap on each of two neighbours. A second
// tap on a bonus fires it. Without a pointer the arrow keys lead from block to block, and swap while the space bar is held.
//
// The positions hear of every touch, also while the player may not move.
#pragma once

#include "engine/device/Touch.h"
#include "level/board/InGameGrid.h"

namespace game {

class GridInputController : public Scriptlet {
public:
    float maxDragCellPosFraction = 0.3f; // so far a block follows the finger; beyond it changes places
    double doubleTapTime = 10;           // seconds
    double holdTime = 0.5;               // until a finger that rests asks what is below it

    void init(Ref<InGameGrid> grid, Lockable& lock);

    // Nobody selects it while one of its locks is held.
    [[nodiscard]] Lock lockCellPosition(const CellPosition& position);
    bool isLock(const CellPosition& position) const { return cellPositionLockers_.contains(&position); }

    // The player has something else in hand.
    [[nodiscard]] Lock lockSwaps() { return swaps_.lock(); }
    // Wherever the finger went down, also on a button beside the board. Null: it isn't over the board, or the touch was lost.
    Event<Ref<CellPosition>> pointerReleased;

    Event<Ref<CellPosition>, Ref<CellPosition>> finishSelectionEventHandler;
    Event<Ref<CellPosition>> doubleTapUsedEvent;
    Event<Ref<CellPosition>> held; // the finger rests on it
    // The finger pulls at what can't be moved, and which way.
    Event<Ref<CellPosition>, IntVector2> pullRefused;

    void onFrame() override;
    static void describe(Describe<GridInputController>&);

private:
    CellPosition* under(Vec2 point) const; // of the world
    bool isLocked() const { return lock_->isLocked() || swaps_.isLocked(); }
    void follow(const Touch& touch, Vec2 point);
    void hover(const Ref<CellPosition>& position);
    bool validateAsFirstCellPos(const CellPosition& position) const;
    bool validateAsSecondCellPos(const CellPosition& position) const;
    void readKeys();
    void step(IntVector2 way);
    void press(CellPosition& position);
    void drag(Vec2 way);
    void refuse(Vec2 way);
    void rest(Vec2 way);
    void release();
    void cancelBlockDragging(); // it goes back, unless it is on its way elsewhere
    void select(CellPosition* position);
    void finish(CellPosition& second);

    static constexpr double never_ = -1e9;

    Ref<InGameGrid> grid_;
    Lockable* lock_ = nullptr; // lives as long as the session, of which this is a part
    Lockable swaps_;
    Ref<CellPosition> hovered_; // below the pointer
    int pointer_ = -1;          // the finger that went down last, or the one that holds a tool
    std::map<const CellPosition*, int> cellPositionLockers_;
    Ref<CellPosition> firstCell_, touched_; // selected; where the finger went down
    Ref<CellPosition> lastCell_;            // that the keys have led to
    LifeRef<Block> dragTarget_;
    Vec2 dragStart_; // in the world
    int finger_ = -1;
    bool isRefused_ = false; // this touch was told so
    double restsSince_ = 0;  // unscaled time; 0: it has moved, or was heard
    double lastTouchTime_ = never_;
};

}
