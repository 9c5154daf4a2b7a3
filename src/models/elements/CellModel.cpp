#include "models/elements/CellModel.h"

namespace game {

DESCRIBE_ENUM(GravityDir, Down, Left, Up, Right);

DESCRIBE(CellModel) { d.base<GridObjectModel>().creates<BaseModel>().tag(ElementType, "dummy cell"); }
DESCRIBE(SimpleCellModel) { d.base<CellModel>().creates<BaseModel>().tag(ElementType, "simpleCell"); }
DESCRIBE(BlockCatchCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(ElementType, "block catch cell");
    d.field("TargetBlock", &BlockCatchCellModel::TargetBlock).tag(ModelField, "targetBlock");
}
DESCRIBE(BlockGeneratorCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(ElementType, "block generator cell");
    d.field("GenerationRules", &BlockGeneratorCellModel::GenerationRules)
        .tag(ModelField, "blockDescExampleList");
    d.field("SectorList", &BlockGeneratorCellModel::SectorList).tag(ModelField, "sectorList");
}
DESCRIBE(TeleportInCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(ElementType, "teleport in cell");
    d.field("TeleportOutColumn", &TeleportInCellModel::TeleportOutColumn)
        .tag(ModelField, "teleportOutColumn");
    d.field("TeleportOutRow", &TeleportInCellModel::TeleportOutRow).tag(ModelField, "teleportOutRow");
}
DESCRIBE(TeleportOutCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(ElementType, "teleport out cell");
}
DESCRIBE(PlagueGeneratorCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(ElementType, "plagueGeneratorCell");
    d.field("StaticTriggerBlocks", &PlagueGeneratorCellModel::StaticTriggerBlocks)
        .tag(ModelField, "staticTriggerBlocks");
    d.field("DynamicTriggerBlocks", &PlagueGeneratorCellModel::DynamicTriggerBlocks)
        .tag(ModelField, "dynamicTriggerBlocks");
    d.field("PlagueBlockStack", &PlagueGeneratorCellModel::PlagueBlockStack)
        .tag(ModelField, "plagueBlockStack");
}
DESCRIBE(HoneyCellModel) { d.base<CellModel>().creates<BaseModel>().tag(ElementType, "honeycell"); }
DESCRIBE(MilkCellModel) { d.base<CellModel>().creates<BaseModel>().tag(ElementType, "milk cell"); }
DESCRIBE(BearCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(ElementType, "bear cell");
    d.field("width", &BearCellModel::width).tag(ModelField, "width");
    d.field("height", &BearCellModel::height).tag(ModelField, "height");
}
DESCRIBE(WallCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(ElementType, "wall cell");
    d.field("shuffleLockBit", &WallCellModel::shuffleLockBit).tag(ModelField, "wallLockBit");
}
DESCRIBE(CarpetCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(ElementType, CarpetCellModel::TYPE);
}
DESCRIBE(IvyCellModel) { d.base<CellModel>().creates<BaseModel>().tag(ElementType, "ivyCell"); }
DESCRIBE(ConductCellModel) { d.base<CellModel>().creates<BaseModel>().tag(ElementType, "conductCell"); }
DESCRIBE(ArisingBlockGeneratorCellModel) {
    d.base<CellModel>().creates<BaseModel>().tag(ElementType, "crabGeneratorCell");
}
DESCRIBE(GravityCellModel) {
    d.base<CellModel>().creates<BaseModel>();
    d.field("gravitydir", &GravityCellModel::gravitydir).tag(ModelField, "gravityDir");
}

bool CellModel::Equals(const BaseModel& other) const {
    return GridObjectModel::Equals(other) && static_cast<const CellModel&>(other).LockBit == LockBit;
}

}
