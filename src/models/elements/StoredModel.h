// A model whose JSON form follows from its description: the fields that bear a modelField tag, those of the base first.
//
// Lists hold their numbers as texts. A missing key leaves the field as it is. Equal are models of one class with equal
// fields; a list is compared as a set unless it is tagged Ordered, and a field tagged ownRule isn't compared.
#pragma once

#include "core/json/BaseModel.h"

namespace game {

class StoredModel : public BaseModel {
public:
    bool equals(const BaseModel& other) const override;
    JSONClass toJson(bool saveClassType = false) const override;
    void fromJson(const JSONNode& json) override; // throws JSONError when a list is something else
    static void describe(Describe<StoredModel>&);

protected:
    static constexpr const char *ordered = "ordered", *ownRule = "own rule";
};

}
