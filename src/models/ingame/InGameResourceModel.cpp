/*
 * Ties the fields of the resources to the keys under which a level holds them, and gives each
 * concrete resource the element type by which its class can be found.
 */
#include "models/ingame/InGameResourceModel.h"

namespace game {

DESCRIBE(InGameResourceModel) {
    d.base<StoredModel>();
    d.field("Type", &InGameResourceModel::type).tag(modelField, "type");
}
DESCRIBE(StepsInGameResourceModel) {
    d.base<InGameResourceModel>().creates<BaseModel>().tag(elementType, "inGameResourceStepType");
    d.field("StepCount", &StepsInGameResourceModel::stepCount).tag(modelField, "stepCount");
}
// The key differs from the member: times is kept under gameDuration.
DESCRIBE(TimesInGameResourceModel) {
    d.base<InGameResourceModel>().creates<BaseModel>().tag(elementType, "inGameResourceTime");
    d.field("Times", &TimesInGameResourceModel::times).tag(modelField, "gameDuration");
}
DESCRIBE(TntInGameResourceModel) {
    d.base<InGameResourceModel>().creates<BaseModel>().tag(elementType, "tntInGameResource");
    d.field("StepCount", &TntInGameResourceModel::stepCount).tag(modelField, "stepCount");
}

}
