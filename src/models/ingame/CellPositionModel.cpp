#include "models/ingame/CellPositionModel.h"

namespace game {

DESCRIBE(CellPositionModel) {
    d.base<StoredModel>().creates<BaseModel>();
    d.field("CellStack", &CellPositionModel::CellStack).tag(ModelField, "cellStack").tag(OwnRule, "yes");
    d.field("BlockStack", &CellPositionModel::BlockStack).tag(ModelField, "blockStack").tag(OwnRule, "yes");
    d.field("Column", &CellPositionModel::Column).tag(ModelField, "column");
    d.field("Row", &CellPositionModel::Row).tag(ModelField, "row");
    d.field("SectorIDs", &CellPositionModel::SectorIDs).tag(ModelField, "sectorIDs");
    d.field("GravityDir", &CellPositionModel::gravityDir).tag(ModelField, "gravityDir").tag(OwnRule, "yes");
}

BearCellAreaModel::BearCellAreaModel(const JSONNode& json)
    : BearCol(json["bearCol"].AsInt()), BearRow(json["bearRow"].AsInt()),
      BearWidth(json["bearWidth"].AsInt()), BearHeight(json["bearHeight"].AsInt()) {
    JSONNode rows = json["allowedRows"], columns = json["allowedCols"];
    for (int i = 0; i < columns.Count(); ++i) {
        AllowedCols.push_back(columns[i].AsInt());
        AllowedRows.push_back(i < rows.Count() ? rows[i].AsInt() : 0);
    }
}

JSONClass BearCellAreaModel::ToJson() const {
    JSONClass json;
    json["bearCol"] = BearCol;
    json["bearRow"] = BearRow;
    json["bearWidth"] = BearWidth;
    json["bearHeight"] = BearHeight;
    JSONArray rows, columns;
    for (size_t i = 0; i < AllowedRows.size(); ++i) {
        rows.Add(AllowedRows[i]);
        columns.Add(AllowedCols[i]);
    }
    json["allowedRows"] = rows;
    json["allowedCols"] = columns;
    return json;
}

}
