/*
 * Holds the database side of a quest: its fields are described for loading, or read from the older
 * name-and-value list by migrateToFields(). link() attaches the game entity, and from then on
 * requiredStars() takes the price from there. Outgoing transitions are kept free of duplicates by
 * destination.
 */
#include "dialogue/database/Quest.h"

#include "dialogue/database/QuestModel.h"
#include "engine/base/Describe.h"

namespace game::parlivo {

DESCRIBE(Quest) {
    d.base<Item>().space("Parlivo");
    d.field("locationBlueprint", &Quest::locationBlueprint);
    d.field("notHidingPers", &Quest::notHidingPers);
    d.field("questScene", &Quest::questScene);
    d.field("parentQuestName", &Quest::parentQuestName);
    d.field("rewardProduct", &Quest::rewardProduct);
    d.field("seasonId", &Quest::seasonId);
    d.field("requiredResource", &Quest::requiredResource);
    d.field("nodeRect", &Quest::nodeRect);
    d.field("questIconType", &Quest::questIconType);
    d.field("baseRequiredStars", &Quest::baseRequiredStars);
    d.field("questDelta", &Quest::questDelta);
}

int Quest::requiredStars() const {
    auto model = questModel.lock();
    return model ? model->requiredStars() : baseRequiredStars;
}

// Held weakly: the model has a shared pointer for its record, so a strong one here could keep both
// alive forever.
void Quest::link(std::shared_ptr<QuestModel> model) { questModel = model; }

void Quest::addOutTransition(const Transition& transition) {
    // A transition from another quest is ignored, and so is a second one to a known destination;
    // the first stays.
    if (transition.src != name) return;
    for (auto& known : outTransitions)
        if (known->dst == transition.dst) return;
    outTransitions.push_back(std::make_shared<Transition>(transition));
}

void Quest::removeOutTransition(const std::string& destination) {
    std::erase_if(outTransitions, [&](auto& transition) { return transition->dst == destination; });
}

void Quest::migrateToFields() {
    Item::migrateToFields();
    waitTarget = Field::lookupValue(fields, "WaitTarget");
    // Without the field, location keeps its value; with text that is no number it becomes -1.
    if (auto* field = Field::lookup(fields, "QuestLocation"))
        location = engine::Text::parse<int>(field->value).value_or(-1);
    requiredLevel = Field::lookupInt(fields, "Required Level");
    isFinal = Field::lookupBool(fields, "IsFinal");
    requiredBundleName = Field::lookupValue(fields, "Required Bundle");
}

}
