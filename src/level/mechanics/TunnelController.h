// A way over the board on which a character walks home: as soon as the next position is empty, he is there. Nothing falls onto
// it if the level says so. A way that the board doesn't have is left out, with an error in the log.
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/board/GridBuilderExtension.h"
#include "level/mechanics/CharacterBlock.h"

namespace game {

class TunnelController : public GridBuilderExtension {
public:
    // All of the way, from the start to the finish; empty without one.
    const CellPositions& way() const { return way_; }
    int actualStartMark() const { return way_.empty() ? 0 : distanceFrom(*way_.front()); }
    int characterDistance() const;       // steps left; 0 at home
    CellPositions nextPositions() const; // from the character on
    Event<Ref<CharacterBlock>> characterMoved;

    void build(const InGameModel& level) override;
    void onLateFrame() override;
    static void describe(Describe<TunnelController>&);

private:
    bool find(const InGameTunnelModel& tunnel);
    int distanceFrom(const CellPosition& position) const; // -1: it isn't on the way
    bool canCharacterMove(const CellPosition& target) const;
    void appear();
    void tryStep();
    Steplet step(Ref<CellPosition> target);

    CellPositions way_;
    std::vector<int> marks_; // steps from each to the finish
    LifeRef<CharacterBlock> character_;
    bool isStepping_ = false, isChanged_ = false; // the board is, in this frame
};

}
