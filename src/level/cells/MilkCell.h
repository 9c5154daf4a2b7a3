// A geyser. Each new block on it wakes it up or puts it to sleep, once a move at most; awake it bursts the plain block on it
// after each move.
#pragma once

#include "level/board/Cell.h"

namespace game {

class MilkCell : public Cell {
public:
    bool isAwake() const { return counter_ % 2 == 0; }

    void setCellModel(std::shared_ptr<const CellModel> model) override;
    void onBlockChanged(const LifeRef<Block>& previous) override;
    static void describe(Describe<MilkCell>&);

private:
    void onMove();

    int counter_ = 0; // blocks that came
    bool hasCounted_ = false;
};

}
