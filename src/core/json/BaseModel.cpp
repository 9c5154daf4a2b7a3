/*
 * Turns models into JSON and back; the base stores only the id, and Type supplies the class for
 * cloning and for creating a model by name.
 */
#include "core/json/BaseModel.h"

namespace game {

DESCRIBE(BaseModel) { d.creates<BaseModel>(); }

std::shared_ptr<BaseModel> BaseModel::clone() const {
    return std::static_pointer_cast<BaseModel>(Type::of(*this).clone(*this));
}

JSONClass BaseModel::toJson(bool saveClassType) const {
    JSONClass json;
    if (saveClassType) {
        // Both members get the same name; fromTypedJson() reads only this one.
        json[classTypeFieldName] = Type::of(*this).fullName();
        json[assemblyNameField] = Type::of(*this).fullName();
    }
    json[idFieldName] = id;
    return json;
}

void BaseModel::fromJson(const JSONNode& json) { id = json[idFieldName].asInt(); }

std::shared_ptr<BaseModel> BaseModel::fromTypedJson(const JSONNode& json) {
    // A text that holds JSON is parsed and goes through here again.
    if (json.isData()) return fromTypedJson(JSONNode::parse(json.value()));
    const std::string& name = json[classTypeFieldName].value();
    const Type* type = Type::find(name);
    auto model = type ? type->create<BaseModel>() : nullptr;
    if (!model) throw Error("there is no model class \"" + name + "\"");
    model->fromJson(json);
    return model;
}

}
