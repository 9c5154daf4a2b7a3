/*
 * Ties each kind of cell layer to its type name in a level file, and its fields to their names
 * there. EditorMaps::find gathers the elementType tags and looks a record's type up among them by
 * exact match, so spaces and capitals in these strings matter. Equality adds one condition to that
 * of the base class: the locked sides must agree as well.
 */
#include "models/elements/CellModel.h"

#include "models/elements/BlockIds.h"

namespace game {

DESCRIBE_ENUM(GravityDir, Down, Left, Up, Right);

// The base class has a name of its own, so a record of this type becomes a plain CellModel.
DESCRIBE(CellModel) { d.base<GridObjectModel>().creates<BaseModel>().tag(elementType, "dummy cell"); }
DESCRIBE(SimpleCellModel) { d.base<CellModel>().creates<BaseModel>().tag(elementType, "simpleCell"); }
DESCRIBE(BlockCatchCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(elementType, "block catch cell");
    // The blockIds tag goes with numbers that are ids of block models, as in the plague
    // generator's three lists; the block generator's two lists go without it.
    d.field("TargetBlock", &BlockCatchCellModel::targetBlock)
        .tag(modelField, "targetBlock")
        .tag(blockIds, "yes");
}
DESCRIBE(BlockGeneratorCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(elementType, "block generator cell");
    d.field("GenerationRules", &BlockGeneratorCellModel::generationRules)
        .tag(modelField, "blockDescExampleList");
    d.field("SectorList", &BlockGeneratorCellModel::sectorList).tag(modelField, "sectorList");
}
DESCRIBE(TeleportInCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(elementType, "teleport in cell");
    d.field("TeleportOutColumn", &TeleportInCellModel::teleportOutColumn)
        .tag(modelField, "teleportOutColumn");
    d.field("TeleportOutRow", &TeleportInCellModel::teleportOutRow).tag(modelField, "teleportOutRow");
}
DESCRIBE(TeleportOutCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(elementType, "teleport out cell");
}
DESCRIBE(PlagueGeneratorCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(elementType, "plagueGeneratorCell");
    d.field("StaticTriggerBlocks", &PlagueGeneratorCellModel::staticTriggerBlocks)
        .tag(modelField, "staticTriggerBlocks")
        .tag(blockIds, "yes");
    d.field("DynamicTriggerBlocks", &PlagueGeneratorCellModel::dynamicTriggerBlocks)
        .tag(modelField, "dynamicTriggerBlocks")
        .tag(blockIds, "yes");
    d.field("PlagueBlockStack", &PlagueGeneratorCellModel::plagueBlockStack)
        .tag(modelField, "plagueBlockStack")
        .tag(blockIds, "yes");
}
DESCRIBE(HoneyCellModel) { d.base<CellModel>().creates<BaseModel>().tag(elementType, "honeycell"); }
DESCRIBE(MilkCellModel) { d.base<CellModel>().creates<BaseModel>().tag(elementType, "milk cell"); }
DESCRIBE(BearCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(elementType, "bear cell");
    d.field("width", &BearCellModel::width).tag(modelField, "width");
    d.field("height", &BearCellModel::height).tag(modelField, "height");
}
DESCRIBE(WallCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(elementType, "wall cell");
    // The stored name differs from the field's, so renaming the field must leave the tag alone.
    d.field("shuffleLockBit", &WallCellModel::shuffleLockBit).tag(modelField, "wallLockBit");
}
DESCRIBE(CarpetCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(elementType, CarpetCellModel::carpetType);
}
DESCRIBE(IvyCellModel) { d.base<CellModel>().creates<BaseModel>().tag(elementType, "ivyCell"); }
DESCRIBE(ConductCellModel) { d.base<CellModel>().creates<BaseModel>().tag(elementType, "conductCell"); }
// The type name in level files says crab, unlike the class name; lookups go by the tag.
DESCRIBE(ArisingBlockGeneratorCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(elementType, "crabGeneratorCell");
}
DESCRIBE(GravityCellModel) {
    // No elementType is given here, and EditorMaps lists only classes whose tag isn't empty.
    d.base<CellModel>().creates<BaseModel>();
    d.field("gravitydir", &GravityCellModel::gravitydir).tag(modelField, "gravityDir");
}

bool CellModel::equals(const BaseModel& other) const {
    // lockBit isn't among the described fields, so it has to be compared by hand. The base check
    // runs first and guards the cast.
    return GridObjectModel::equals(other) && static_cast<const CellModel&>(other).lockBit == lockBit;
}

}
