// The picture of a layer of the ground. It follows its cell through the cell's events.
#pragma once

#include "level/board/Cell.h"
#include "presentation/board/ElementView.h"

namespace game {

class CellView : public ElementView<AbstractCellView> {
public:
    void setModel(Ref<Cell> cell) override;
    void onCarpetCreated(int direction) override;

    static void describe(Describe<CellView>&);

protected:
    virtual void onDestroy(const Ref<Cell>& cell);
    virtual void onDamage(const Ref<Cell>& cell);
};

}
