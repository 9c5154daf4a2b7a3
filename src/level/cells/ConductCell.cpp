/*
 * Lets hits through to Cell unless isNew is set, and a fresh model clears that flag.
 */
#include "level/cells/ConductCell.h"

namespace game {

DESCRIBE(ConductCell) { d.base<Cell>().tag(elementType, "conductCell"); }

void ConductCell::setCellModel(std::shared_ptr<const CellModel> model) {
    Cell::setCellModel(std::move(model));
    isNew = false;
}

void ConductCell::damage(DamageType type) {
    if (!isNew) Cell::damage(type);
}

}
