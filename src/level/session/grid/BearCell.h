#pragma once

#include "level/session/grid/NonGridCell.h"

namespace game {

// A large find below the ground, free once all layers that can be hit are gone from its rectangle. On its way out it hits
// what stands there. `cellPosition` is the upper left corner.
class BearCell : public NonGridCell {
public:
    int width() const;
    int height() const;
    bool CoverCellPos(const CellPosition& position) const;

    CellPositions CoveredCellPositions() const override;
    CellPositions ObservingCellPositions() const override; // where something still lies over it
    void HideFromCurrentSector() override { node()->setLocalScale({}); }
    void ShowInCurrentSector() override { node()->setLocalScale({1, 1, 1}); }

    void SetCellModel(std::shared_ptr<const CellModel> model) override;
    void DestroySelf() override;
    static void describe(Describe<BearCell>&);

private:
    void startWatching();
    void leaveIfFree();

    std::vector<LifeRef<Cell>> observingCells_;
};

}
