/*
 * Registers the two texts "src" and "dst" under the model field tag and compares transitions by
 * these two alone.
 */
#include "dialogue/database/Transition.h"

#include "dialogue/database/QuestModel.h"

namespace game {

DESCRIBE(Transition) {
    d.base<DialogueModel>().creates<BaseModel>().creates<GEModel, int, std::string>();
    d.field("src", &Transition::src).tag(modelField, Transition::srcName);
    d.field("dst", &Transition::dst).tag(modelField, Transition::dstName);
}

// A model of another type fails the cast and counts as different; the quest pointers play no part.
bool Transition::areValuesEqual(const DialogueModel& other) const {
    auto* transition = dynamic_cast<const Transition*>(&other);
    return transition && transition->src == src && transition->dst == dst;
}

}
