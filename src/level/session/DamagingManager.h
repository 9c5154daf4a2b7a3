// The one way in which anything on the board damages positions: matches, blasts, boosts. Positions stay locked while the
// damage plays out; blocks beside them that listen for it are hit, too, once.
#pragma once

#include "level/grid/InGameGrid.h"

namespace game {

class DamagingManager : public Scriptlet {
public:
    double delayAfterDamage = 0.12; // seconds for which the positions stay empty

    // From the last position to the first. Elements damage nothing beside them.
    Steplet DamageCellPositions(std::vector<Ref<CellPosition>> positions, DamageType type,
                                bool isSilent = false);

    Event<std::vector<Ref<CellPosition>>, DamageType> OnBeforeDamage;

    static void describe(Describe<DamagingManager>&);

private:
    Steplet damage(std::vector<Ref<CellPosition>> positions, DamageType type, bool isSilent);
    void damageNeighbours(const CellPosition& position, int colour, DamageType type, std::vector<Lock>& locks,
                          bool isSilent);
};

}
