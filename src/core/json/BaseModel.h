// The base of all models that are read from data: game entities and what levels are made of. Models live in
// shared_ptrs and describe themselves; a stored property bears the tag modelField with its name in documents and
// tables.
//
//   DESCRIBE(ResourceModel) {
//       d.base<GEModel>().creates<BaseModel>();
//       d.field("max", &ResourceModel::max).tag(modelField, "max");
//   }
#pragma once

#include "core/json/JSONNode.h"
#include "engine/base/Describe.h"

namespace game {

inline constexpr const char* modelField = "field";

class BaseModel : public Described {
public:
    static constexpr const char* idFieldName = "id";
    static constexpr const char* classTypeFieldName = "ClassType";
    static constexpr const char* assemblyNameField = "AssemblyName";

    int id = 0;

    // The base compares classes only; subclasses add their own fields. Equal models may have different ids.
    virtual bool equals(const BaseModel& other) const { return typeid(*this) == typeid(other); }
    std::shared_ptr<BaseModel> clone() const; // shallow

    // Storage strategies ask whether the kind has these columns.
    virtual bool hasIdField() const { return true; }
    virtual bool hasNameField() const { return true; }

    virtual JSONClass toJson(bool saveClassType = false) const;
    virtual void fromJson(const JSONNode& json);

    // The model whose class the member "ClassType" names. Takes an object, or a text with one. Throws when there is
    // no such model class.
    static std::shared_ptr<BaseModel> fromTypedJson(const JSONNode& json);

    // One more than the largest id, at least 0.
    template<class Models> static int getNewModelId(const Models& models) {
        int largest = -1;
        for (auto& model : models) largest = std::max(largest, model->id);
        return largest + 1;
    }

    static void describe(Describe<BaseModel>&);
};

}
