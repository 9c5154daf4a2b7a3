// Leads the cables on: from one that carries current to the four places around it, and again at each hit, which also lights
// the lamps beside it.
#pragma once

#include "level/board/GridBuilderExtension.h"
#include "level/cells/ConductCell.h"

namespace game {

class InGameConductController : public GridBuilderExtension {
public:
    void build(const InGameModel& level) override;
    static void describe(Describe<InGameConductController>&);

private:
    void watch(const Ref<Cell>& cell);
    void leadOn(const CellPosition& from);
    void onDamage(const Ref<Cell>& cable);

    std::vector<LifeRef<ConductCell>> cables_;
};

}
