/*
 * Describes what all grid objects share, fills in values that level files don't hold, and compares
 * objects. equals is virtual, so isSame also applies the stricter rules of derived classes.
 */
#include "models/elements/GridObjectModel.h"

namespace game {

DESCRIBE(GridObjectModel) {
    d.base<StoredModel>();
    d.field("Type", &GridObjectModel::type).tag(modelField, "type");
    d.field("View", &GridObjectModel::view).tag(modelField, "view").tag(ownRule, "yes");
    d.field("LifeCount", &GridObjectModel::lifeCount).tag(modelField, "lifeCount").tag(ownRule, "yes");
    d.field("CountsAs", &GridObjectModel::countsAs);
    d.field("KeepsOut", &GridObjectModel::keepsOut);
    d.field("Spreads", &GridObjectModel::spreads);
    d.field("Makes", &GridObjectModel::makes);
}

void GridObjectModel::takeRow(const GridObjectModel& builtIn) {
    // Copies only fields without a modelField tag, so values from the level stay. The second test
    // skips a field that this object's class lacks or describes anew under the same name.
    for (const engine::Field* field : engine::Type::of(builtIn).fields())
        if (field->tag(modelField).empty() && engine::Type::of(*this).field(field->name()) == field)
            field->set(*this, field->get(builtIn));
}

bool GridObjectModel::equals(const BaseModel& other) const {
    if (!StoredModel::equals(other)) return false;
    auto& family = static_cast<const GridObjectModel&>(other);
    // The lists belong to the other model, so a.equals(b) and b.equals(a) may differ.
    auto lives = family.getLifeCounts();
    auto views = family.getPossibleGeneratedBlocks();
    return std::ranges::find(lives, lifeCount) != lives.end() &&
           std::ranges::find(views, view) != views.end();
}

bool GridObjectModel::isSame(const GridObjectModel& other) const {
    return lifeCount == other.lifeCount && view == other.view && equals(other);
}

}
