/*
 * Changes an entity's id, name and status. The setters go through change(), which sets the status
 * before the field, so listeners of the status event still see the old id or name.
 */
#include "data/entities/GEModel.h"

#include "data/entities/GEUserData.h"

namespace game {

// Keep the order of the enum: toString() uses the status as an index into these names.
DESCRIBE_ENUM(GEModel::GEMStatus, Actual, Created, Modified, Removed, Hidden);

DESCRIBE(GEModel) {
    d.base<BaseModel>();
    d.field(
         "Id", [](const GEModel* model) { return model->id; }, &GEModel::setId)
        .tag(modelField, "id");
    d.field("Name", &GEModel::name, &GEModel::setName).tag(modelField, "name");
}

GEModel::GEModel(int id, std::string name) : name_(std::move(name)) { this->id = id; }

void GEModel::setId(int id) { change(this->id, id); }
void GEModel::setName(std::string name) { change(name_, std::move(name)); }

void GEModel::setStatus(GEMStatus status) {
    // The store may not know a new entity yet, so Modified must not replace Created, and removal
    // leads to Hidden.
    if (status_ == GEMStatus::Created) {
        if (status == GEMStatus::Modified) return;
        if (status == GEMStatus::Removed) status = GEMStatus::Hidden;
    }
    if (status == status_) return;
    GEMStatus previous = std::exchange(status_, status);
    *removal_.isRemoved = status == GEMStatus::Removed || status == GEMStatus::Hidden;
    // Raised last, so that listeners find the new status and isRemoved() already in agreement.
    statusChangedEvent.raise(this, previous);
}

bool GEModel::equals(const BaseModel& other) const {
    return BaseModel::equals(other) && id == other.id && name_ == static_cast<const GEModel&>(other).name_;
}

std::string GEModel::toString() const {
    const Type& statuses = Type::of<GEMStatus>();
    return Text::format("{0} id:{1} name:{2} status:{3}", Type::of(*this).name(), id, name_,
                        statuses.valueNames()[int(status_)]);
}

}
