// Any two blocks change places, however far apart they are. Once both are chosen the player may be asked whether he means it.
#pragma once

#include "level/boosts/LocalBoost.h"

namespace game {

class BoostSwap : public LocalBoost {
public:
    bool asksFirst = false;
    Event<Ref<CellPosition>, Ref<CellPosition>> chosen; // answer by confirm() or breakSelf()
    void confirm();

    CellPositions getTargetCellPositions(CellPosition& from) const override;
    void onTouchUp(CellPosition& position) override;

    static void describe(Describe<BoostSwap>&);

protected:
    void onDeactivate() override;

private:
    Ref<CellPosition> first_, second_;
};

}
