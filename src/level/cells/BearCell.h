// A large find below the ground, free once all layers that can be hit are gone from its rectangle. On its way out it hits
// what stands there. `cellPosition` is the upper left corner.
#pragma once

#include "level/board/NonGridCell.h"

namespace game {

class BearCell : public NonGridCell {
public:
    int width() const;
    int height() const;
    bool coverCellPos(const CellPosition& position) const;

    CellPositions coveredCellPositions() const override;
    CellPositions observingCellPositions() const override; // where something still lies over it
    void hideFromCurrentSector() override { node()->setLocalScale({}); }
    void showInCurrentSector() override { node()->setLocalScale({1, 1, 1}); }

    void setCellModel(std::shared_ptr<const CellModel> model) override;
    void destroySelf() override;
    static void describe(Describe<BearCell>&);

private:
    void startWatching();
    void leaveIfFree();

    std::vector<LifeRef<Cell>> observingCells_;
};

}
