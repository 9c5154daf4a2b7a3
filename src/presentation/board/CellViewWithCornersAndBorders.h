#pragma once

#include "presentation/board/CellView.h"

namespace game {

// Draws neighbouring cells of its kind as one area: each shows the borders and corners that lie on the area's edge.
class CellViewWithCornersAndBorders : public CellView {
public:
    std::vector<Ref<SceneNode>> borders;                    // top, right, bottom, left
    std::vector<Ref<SceneNode>> innerCorners, outerCorners; // clockwise, from the top left

    void setModel(Ref<Cell> cell) override;
    static void describe(Describe<CellViewWithCornersAndBorders>&);

private:
    void notMainCellChanged(); // one beside it
    void setUpView();

    LifeRef<Cell> cell_;
};

}
