// A cable: those that carry current are drawn as one bright area, the others as one that waits.
#pragma once

#include "level/cells/ConductCell.h"
#include "presentation/board/AreaBorders.h"
#include "presentation/board/CellView.h"

namespace game {

class ConductCellView : public CellView, public AreaBorders {
public:
    std::string lit = "cableLit"; // the look of those that carry current

    void setModel(Ref<Cell> cell) override;
    static void describe(Describe<ConductCellView>&);

protected:
    void onDamage(const Ref<Cell>& cell) override;

private:
    void setUpAround(); // this one and its neighbours
    void setUpView();

    LifeRef<ConductCell> cable_;
};

}
