// A net. It catches blocks of one kind that come to rest in its position.
#pragma once

#include "level/board/Cell.h"

namespace game {

class BlockCatchCell : public Cell {
public:
    static constexpr double catching = 0.25; // seconds that the place stays closed
    Event<> caught;

    void hangIn(CellPosition& position); // by its lower side, along gravity
    void setCellModel(std::shared_ptr<const CellModel> model) override;
    void onFrame() override;
    static void describe(Describe<BlockCatchCell>&);

private:
    Steplet catchBlock();
};

}
