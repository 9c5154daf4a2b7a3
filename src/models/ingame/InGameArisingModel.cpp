#include "models/ingame/InGameArisingModel.h"

namespace game {

DESCRIBE(InGameArisingModel) {
    d.base<StoredModel>().creates<BaseModel>();
    d.field("Intervals", &InGameArisingModel::intervals).tag(modelField, "Intervals").tag(ordered, "yes");
    d.field("MaxOnGrid", &InGameArisingModel::maxOnGrid).tag(modelField, "MaxOnGrid");
}

}
