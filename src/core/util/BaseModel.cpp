/*
 * Copies models and turns them into JSON and back with the help of the type registry. ToJson can
 * store the class name, by which FromTypedJson finds the type, creates a model and has FromJson
 * fill it.
 */
#include "core/util/BaseModel.h"

namespace game {

DESCRIBE(BaseModel) { d.creates<BaseModel>(); }

std::shared_ptr<BaseModel> BaseModel::Clone() const {
    return std::static_pointer_cast<BaseModel>(Type::of(*this).clone(*this));
}

JSONClass BaseModel::ToJson(bool saveClassType) const {
    JSONClass json;
    // Without the class name the result suits only FromJson, as FromTypedJson couldn't find the
    // type.
    if (saveClassType) {
        json[CLASS_TYPE_FIELD_NAME] = Type::of(*this).fullName();
        json[ASSEMBLY_NAME_FIELD] = Type::of(*this).fullName();
    }
    json[ID_FIELD_NAME] = Id;
    return json;
}

void BaseModel::FromJson(const JSONNode& json) { Id = json[ID_FIELD_NAME].AsInt(); }

std::shared_ptr<BaseModel> BaseModel::FromTypedJson(const JSONNode& json) {
    // A plain value is taken as JSON text: it is parsed and then goes through the same steps.
    if (json.IsData()) return FromTypedJson(JSONNode::Parse(json.Value()));
    const std::string& name = json[CLASS_TYPE_FIELD_NAME].Value();
    const Type* type = Type::find(name);
    auto model = type ? type->create<BaseModel>() : nullptr;
    // An unknown name and a type that creates no model both end here, before the model is used.
    if (!model) throw Error("there is no model class \"" + name + "\"");
    model->FromJson(json);
    return model;
}

}
