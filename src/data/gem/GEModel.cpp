#include "data/gem/GEModel.h"

#include "data/userdata/GEUserData.h"

namespace game {

DESCRIBE_ENUM(GEModel::GEMStatus, Actual, Created, Modified, Removed, Hidden);

DESCRIBE(GEModel) {
    d.base<BaseModel>();
    d.field(
         "Id", [](const GEModel* model) { return model->Id; }, &GEModel::SetId)
        .tag(ModelField, "id");
    d.field("Name", &GEModel::Name, &GEModel::SetName).tag(ModelField, "name");
}

GEModel::GEModel(int id, std::string name) : name_(std::move(name)) { Id = id; }

void GEModel::SetId(int id) {
    if (id == Id) return;
    SetStatus(GEMStatus::Modified);
    Id = id;
}

void GEModel::SetName(std::string name) {
    if (name == name_) return;
    SetStatus(GEMStatus::Modified);
    name_ = std::move(name);
}

void GEModel::SetStatus(GEMStatus status) {
    if (status_ == GEMStatus::Created) {
        if (status == GEMStatus::Modified) return;
        if (status == GEMStatus::Removed) status = GEMStatus::Hidden;
    }
    if (status == status_) return;
    GEMStatus previous = std::exchange(status_, status);
    StatusChangedEvent.raise(this, previous);
}

bool GEModel::Equals(const BaseModel& other) const {
    return BaseModel::Equals(other) && Id == other.Id && name_ == static_cast<const GEModel&>(other).name_;
}

std::string GEModel::ToString() const {
    const Type& statuses = Type::of<GEMStatus>();
    return Text::format("{0} id:{1} name:{2} status:{3}", Type::of(*this).name(), Id, name_,
                        statuses.valueNames()[int(status_)]);
}

}
