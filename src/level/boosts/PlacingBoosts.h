// The kinds of boosts that put blocks onto the board, beside the plain one that they derive from.
#pragma once

#include "level/boosts/LocalBoost.h"
#include "level/boosts/SetConcreteBlockGeneratorBoost.h"

namespace game {

// Several views: each block takes its own, any further one is drawn.
class SetConcreteBlocksGeneratorBoost : public SetConcreteBlockGeneratorBoost {
public:
    std::vector<std::string> blockViews;
    bool takesAnyColour = false; // else only those that the board has now

    static void describe(Describe<SetConcreteBlocksGeneratorBoost>&);

protected:
    std::string viewFor(int index) const override;
};

// Keeps away from where the level's author wants none, and from what the hint of the present move speaks of.
class SetConcreteStartBlocksGeneratorBoost : public SetConcreteBlocksGeneratorBoost {
public:
    static void describe(Describe<SetConcreteStartBlocksGeneratorBoost>&);

protected:
    bool validateCellPos(const CellPosition& position) const override;
};

// Goes to where the author wants one, if it can: of several such places to the most useful.
class SetConcreteBlockGeneratorBoostFiltered : public SetConcreteStartBlocksGeneratorBoost {
public:
    SetConcreteBlockGeneratorBoostFiltered() { takesAnyColour = true; }
    static void describe(Describe<SetConcreteBlockGeneratorBoostFiltered>&);

protected:
    float preference(const CellPosition& position, int blastRadius,
                     const WantedPlaces& wanted) const override;
};

// Puts one where the player lets go.
class SetConcreteBlockBoost : public LocalBoost {
public:
    std::string blockView;

    CellPositions getTargetCellPositions(CellPosition& from) const override;
    void onTouchUp(CellPosition& position) override;

    static void describe(Describe<SetConcreteBlockBoost>&);
};

}
