// A tool that the player aims at a place of the board. It acts where the finger lets go; meanwhile it tells all that it would
// hit from the place below the finger.
#pragma once

#include "level/boosts/Boost.h"

namespace game {

class LocalBoost : public Boost {
public:
    // The finger that holds it has brought it from its button. Let go beside the board it returns there; one that was
    // tapped stays in hand.
    bool isPulled = false;

    // What it hits from there, in the order of the hits; empty: nothing. The preview, the use, and whoever looks for the
    // best place all ask this.
    virtual CellPositions getTargetCellPositions(CellPosition& from) const = 0;
    // Where it hits most of what the goals ask for; null: it hits nothing. Who knows the game well counts what the bonuses
    // that it hits would take along.
    Ref<CellPosition> bestPlace(bool countsBlasts = false) const;
    virtual CellPositions helpTargets() const; // to be lit now
    Event<> helpChanged;
    const Ref<CellPosition>& lastCellPos() const { return lastCellPos_; } // below the finger, or none

    virtual void onTouchUp(CellPosition& position) = 0; // the finger lets go there
    Event<CellPositions> usedOn;                        // what it hits now
    Event<> refused;                                    // there it would do nothing, and isn't used up

    static void describe(Describe<LocalBoost>&);

protected:
    void onActivate() override;
    void onDeactivate() override;
    virtual void onTouchEnter(CellPosition&) {}
    // What it hits from there, and it is used up. Nothing: it was refused.
    CellPositions use(CellPosition& position);

private:
    bool isOpen(const CellPosition& position) const; // no lesson has closed it
    void onTouchEnterEvent(const Ref<CellPosition>& position);
    void onTouchExitEvent(const Ref<CellPosition>& position);
    void onPointerReleased(const Ref<CellPosition>& position);
    void moveTo(const Ref<CellPosition>& position);

    Ref<CellPosition> lastCellPos_;
    std::vector<Lock> locks_; // of swaps and of the usual hints
};

}
