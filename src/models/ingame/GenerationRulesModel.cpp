/*
 * Ties the fields of a generation rule to their keys in level files, from which StoredModel reads,
 * writes and compares them.
 */
#include "models/ingame/GenerationRulesModel.h"

namespace game {

DESCRIBE(GenerationRulesModel) {
    d.base<StoredModel>().creates<BaseModel>();
    d.field("BlockCompatibilityMask", &GenerationRulesModel::blockCompatibilityMask)
        .tag(modelField, "blockCompatibilityMask");
    d.field("LayerId", &GenerationRulesModel::layerId).tag(modelField, "layerId");
    d.field("StopGenerationCondition", &GenerationRulesModel::stopGenerationCondition)
        .tag(modelField, "stopGenerationCondition");
    // The keys of both limits and of the blocks differ from the member names, so renaming a member
    // must leave its key alone.
    d.field("MaxOnGrid", &GenerationRulesModel::maxOnGrid).tag(modelField, "maxCountOnGrid");
    d.field("MinOnGrid", &GenerationRulesModel::minOnGrid).tag(modelField, "minCountOnGrid");
    d.field("Chance", &GenerationRulesModel::chance).tag(modelField, "chance");
    d.field("Blocks", &GenerationRulesModel::blocks).tag(modelField, "block");
}

}
