#include "models/ingame/InGameResourceModel.h"

namespace game {

DESCRIBE(InGameResourceModel) {
    d.base<StoredModel>();
    d.field("Type", &InGameResourceModel::Type).tag(ModelField, "type");
}
DESCRIBE(StepsInGameResourceModel) {
    d.base<InGameResourceModel>().creates<BaseModel>().tag(ElementType, "inGameResourceStepType");
    d.field("StepCount", &StepsInGameResourceModel::StepCount).tag(ModelField, "stepCount");
}
DESCRIBE(TimesInGameResourceModel) {
    d.base<InGameResourceModel>().creates<BaseModel>().tag(ElementType, "inGameResourceTime");
    d.field("Times", &TimesInGameResourceModel::Times).tag(ModelField, "gameDuration");
}
DESCRIBE(TntInGameResourceModel) {
    d.base<InGameResourceModel>().creates<BaseModel>().tag(ElementType, "tntInGameResource");
    d.field("StepCount", &TntInGameResourceModel::StepCount).tag(ModelField, "stepCount");
}

}
