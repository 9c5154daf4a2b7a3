#include "models/ingame/GenerationRulesModel.h"

namespace game {

DESCRIBE(GenerationRulesModel) {
    d.base<StoredModel>().creates<BaseModel>();
    d.field("BlockCompatibilityMask", &GenerationRulesModel::BlockCompatibilityMask)
        .tag(ModelField, "blockCompatibilityMask");
    d.field("LayerId", &GenerationRulesModel::LayerId).tag(ModelField, "layerId");
    d.field("StopGenerationCondition", &GenerationRulesModel::StopGenerationCondition)
        .tag(ModelField, "stopGenerationCondition");
    d.field("MaxOnGrid", &GenerationRulesModel::MaxOnGrid).tag(ModelField, "maxCountOnGrid");
    d.field("MinOnGrid", &GenerationRulesModel::MinOnGrid).tag(ModelField, "minCountOnGrid");
    d.field("Chance", &GenerationRulesModel::Chance).tag(ModelField, "chance");
    d.field("Blocks", &GenerationRulesModel::Blocks).tag(ModelField, "block");
}

}
