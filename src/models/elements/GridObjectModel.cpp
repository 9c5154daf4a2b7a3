#include "models/elements/GridObjectModel.h"

namespace game {

DESCRIBE(GridObjectModel) {
    d.base<StoredModel>();
    d.field("Type", &GridObjectModel::Type).tag(ModelField, "type");
    d.field("View", &GridObjectModel::View).tag(ModelField, "view").tag(OwnRule, "yes");
    d.field("LifeCount", &GridObjectModel::LifeCount).tag(ModelField, "lifeCount").tag(OwnRule, "yes");
}

bool GridObjectModel::Equals(const BaseModel& other) const {
    if (!StoredModel::Equals(other)) return false;
    auto& family = static_cast<const GridObjectModel&>(other);
    auto lives = family.GetLifeCounts();
    auto views = family.GetPossibleGeneratedBlocks();
    return std::ranges::find(lives, LifeCount) != lives.end() &&
           std::ranges::find(views, View) != views.end();
}

bool GridObjectModel::IsSame(const GridObjectModel& other) const {
    return LifeCount == other.LifeCount && View == other.View && Equals(other);
}

}
