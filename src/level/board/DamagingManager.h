// The one way in which anything damages positions: matches, blasts, combos, boosts. A pass hits its positions from the last
// to the first, and blocks beside them that such damage reaches, each once. Positions stay locked while it plays out. Found
// through the scene's registry.
//
//   damaging->damageCellPositions(positions, DamageType::Boost);
//   co_yield damaging->damageCellPositionsSteplet(positions, DamageType::Combo, options);     // waits for its end
#pragma once

#include "level/board/CellPosition.h"

namespace game {

struct DamageOptions {
    std::optional<bool> makeCarpet = {}; // spreads carpet; not said: when one of the positions has some
    bool withBlockDelay = false;         // one position after the other
    bool fullDelay = true;               // else the positions are free right after the last hit
    bool isSilent = false;
};

class DamagingManager : public Scriptlet {
public:
    StartedSteplet damageCellPositions(CellPositions cellPositions, DamageType damageSourceType,
                                       DamageOptions options = {}) {
        return startSteplet(damageCellPositionsSteplet(std::move(cellPositions), damageSourceType, options));
    }
    Steplet damageCellPositionsSteplet(CellPositions cellPositions, DamageType damageSourceType,
                                       DamageOptions options = {});

    Event<CellPositions, DamageType> onBeforeDamage; // they are locked already

    // Of a match or a combo where it touches something: the colour of the first position beside that; 0: none.
    static int colourBeside(const CellPositions& positions, DamageType type,
                            const std::function<bool(const CellPosition&)>& isBeside);

    static void describe(Describe<DamagingManager>&);

private:
    struct Locks {
        std::vector<Lock> targets, others; // targets: from where something flies to its goal
        void add(Lock lock, const LifeRef<Block>& block);
    };

    bool checkCellPosition(const CellPosition& position) const;
    void damageNeighbours(const CellPosition& position, int linkBit, DamageType type, bool isSilent,
                          Locks& locks);
    Steplet targetDamage(std::vector<Lock> locks);
};

}
