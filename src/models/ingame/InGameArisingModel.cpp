#include "models/ingame/InGameArisingModel.h"

namespace game {

DESCRIBE(InGameArisingModel) {
    d.base<StoredModel>().creates<BaseModel>();
    d.field("Intervals", &InGameArisingModel::Intervals).tag(ModelField, "Intervals").tag(Ordered, "yes");
    d.field("MaxOnGrid", &InGameArisingModel::MaxOnGrid).tag(ModelField, "MaxOnGrid");
}

}
