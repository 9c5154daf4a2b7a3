// The base of all models that are read from data: game entities and what levels are made of. Models live in
// shared_ptrs and describe themselves; a stored property bears the tag ModelField with its name in documents and
// tables.
//
//   DESCRIBE(ResourceModel) {
//       d.base<GEModel>().creates<BaseModel>();
//       d.field("max", &ResourceModel::max).tag(ModelField, "max");
//   }
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Describe.h"

namespace game {

inline constexpr const char* ModelField = "field";

class BaseModel : public Described {
public:
    static constexpr const char* ID_FIELD_NAME = "id";
    static constexpr const char* CLASS_TYPE_FIELD_NAME = "ClassType";
    static constexpr const char* ASSEMBLY_NAME_FIELD = "AssemblyName";

    int Id = 0;

    // The base compares classes only; subclasses add their own fields. Equal models may have different ids.
    virtual bool Equals(const BaseModel& other) const { return typeid(*this) == typeid(other); }
    std::shared_ptr<BaseModel> Clone() const; // shallow

    // Storage strategies ask whether the kind has these columns.
    virtual bool HasIdField() const { return true; }
    virtual bool HasNameField() const { return true; }

    virtual JSONClass ToJson(bool saveClassType = false) const;
    virtual void FromJson(const JSONNode& json);

    // The model whose class the member "ClassType" names. Takes an object, or a text with one. Throws when there is
    // no such model class.
    static std::shared_ptr<BaseModel> FromTypedJson(const JSONNode& json);

    // One more than the largest id, at least 0.
    template<class Models> static int GetNewModelId(const Models& models) {
        int largest = -1;
        for (auto& model : models) largest = std::max(largest, model->Id);
        return largest + 1;
    }

    static void describe(Describe<BaseModel>&);
};

}
