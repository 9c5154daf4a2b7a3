/*
 * Describes how a grid position is stored and compared, and converts bear areas to and from JSON
 * by hand. Positions get their JSON form from StoredModel through the tags given here. Bear areas
 * keep two parallel lists, which are read and written pair by pair.
 */
#include "models/ingame/CellPositionModel.h"

namespace game {

DESCRIBE(CellPositionModel) {
    d.base<StoredModel>().creates<BaseModel>();
    // With ownRule on both stacks and on gravity, equals passes over them: two positions with
    // different blocks can be equal.
    d.field("CellStack", &CellPositionModel::cellStack).tag(modelField, "cellStack").tag(ownRule, "yes");
    d.field("BlockStack", &CellPositionModel::blockStack).tag(modelField, "blockStack").tag(ownRule, "yes");
    d.field("Column", &CellPositionModel::column).tag(modelField, "column");
    d.field("Row", &CellPositionModel::row).tag(modelField, "row");
    d.field("SectorIDs", &CellPositionModel::sectorIDs).tag(modelField, "sectorIDs");
    d.field("GravityDir", &CellPositionModel::gravityDir).tag(modelField, "gravityDir").tag(ownRule, "yes");
}

BearCellAreaModel::BearCellAreaModel(const JSONNode& json)
    : bearCol(json["bearCol"].asInt()), bearRow(json["bearRow"].asInt()),
      bearWidth(json["bearWidth"].asInt()), bearHeight(json["bearHeight"].asInt()) {
    JSONNode rows = json["allowedRows"], columns = json["allowedCols"];
    // The columns set the number of pairs: with three columns and two rows the third row is 0, and
    // surplus rows are dropped.
    for (int i = 0; i < columns.count(); ++i) {
        allowedCols.push_back(columns[i].asInt());
        allowedRows.push_back(i < rows.count() ? rows[i].asInt() : 0);
    }
}

JSONClass BearCellAreaModel::toJson() const {
    JSONClass json;
    json["bearCol"] = bearCol;
    json["bearRow"] = bearRow;
    json["bearWidth"] = bearWidth;
    json["bearHeight"] = bearHeight;
    JSONArray rows, columns;
    for (size_t i = 0; i < allowedRows.size(); ++i) {
        rows.add(allowedRows[i]);
        columns.add(allowedCols[i]);
    }
    json["allowedRows"] = rows;
    json["allowedCols"] = columns;
    return json;
}

}
