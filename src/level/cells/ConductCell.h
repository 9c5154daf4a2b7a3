// A cable. It carries current from its first hit on, and each hit lets InGameConductController lead it on from there.
#pragma once

#include "level/board/Cell.h"

namespace game {

class ConductCell : public Cell {
public:
    static constexpr int charged = -2; // lives, or less
    bool isCharged() const { return lifeCount <= charged; }
    bool isNew = false; // until the player gets the board again it feels nothing

    void setCellModel(std::shared_ptr<const CellModel> model) override;
    void damage(DamageType type) override;
    static void describe(Describe<ConductCell>&);
};

}
