/*
 * Describes the stored settings for climbing blocks: the intervals and their limit.
 */
#include "models/ingame/InGameArisingModel.h"

#include "core/json/JSON.h"

namespace game {

DESCRIBE(InGameArisingModel) {
    d.base<StoredModel>().creates<BaseModel>();
    // Ordered, so 3, 3, 5 differs from 3, 5.
    d.field("Intervals", &InGameArisingModel::intervals).tag(modelField, "Intervals").tag(ordered, "yes");
    // Stored as a text, as the intervals are.
    d.field(
         "MaxOnGrid", [](const InGameArisingModel* model) { return std::to_string(model->maxOnGrid); },
         [](InGameArisingModel* model, const std::string& most) {
             // A negative number in the file becomes 0.
             model->maxOnGrid = std::max(0, JSONNode(most).asInt());
         })
        .tag(modelField, "MaxOnGrid");
}

}
