/*
 * Describes the links between levels and modifications: both ids are fields of the common base,
 * while only the two derived types, for starting and for winning, declare how they are created.
 */
#include "models/catalogue/LvlModificationLinkModel.h"

namespace game {

DESCRIBE(LvlModificationLinkModel) {
    d.base<GEModel>();
    d.field("Lvl", &LvlModificationLinkModel::lvl).tag(modelField, "level_id");
    d.field("Modification", &LvlModificationLinkModel::modification).tag(modelField, "modification_id");
}
DESCRIBE(StartLvlModificationLinkModel) {
    d.base<LvlModificationLinkModel>().creates<GEModel, int, std::string>();
}
DESCRIBE(WinLvlModificationLinkModel) {
    d.base<LvlModificationLinkModel>().creates<GEModel, int, std::string>();
}

}
