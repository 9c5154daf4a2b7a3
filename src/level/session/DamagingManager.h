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

    // A blast that spreads: each ring some seconds after the one before. All positions are locked at once.
    Steplet DamageRings(std::vector<std::vector<Ref<CellPosition>>> rings, double delay);

    Event<std::vector<Ref<CellPosition>>, DamageType> OnBeforeDamage;

    static void describe(Describe<DamagingManager>&);

private:
    Steplet damage(std::vector<Ref<CellPosition>> positions, DamageType type, bool isSilent);
    Steplet damageRings(std::vector<std::vector<Ref<CellPosition>>> rings, double delay);
    void damageNeighbours(const CellPosition& position, int colour, DamageType type, std::vector<Lock>& locks,
                          bool isSilent);
};

}
