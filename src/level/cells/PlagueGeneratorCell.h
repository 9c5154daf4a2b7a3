// Lets something spread that its model names: after each move in which the player hurt none of it, one more block of it comes
// beside another, or else beside what makes it. It lies anywhere on the board.
#pragma once

#include "level/board/Cell.h"
#include "level/board/KindSet.h"

namespace game {

class PlagueGeneratorCell : public Cell {
public:
    KindSet supportedBlocks; // which may be covered

    void setCellModel(std::shared_ptr<const CellModel> model) override;
    static void describe(Describe<PlagueGeneratorCell>&);

private:
    void onCreateBlock(const Ref<Block>& block);
    void onMove();
    bool growBeside(const std::vector<int>& kinds);

    bool isGotDamage_ = false;
};

}
