// Rows of a tool whose buttons do acts. What the list and the field hold goes into them:
//
//   ActRow: {list: ../Resource, listOf: add resource, field: ../Amount}
//   Button: {onClick: [../.., DoActs, "add {list} {field}"]}
//
// An empty field does nothing: nobody has said what is meant.
#pragma once

#include "core/game.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"

namespace game {

class ActRow : public Scriptlet {
public:
    Ref<DropDown> list;
    Ref<InputField> field;
    std::string listOf; // an act and one of its arguments: the list offers what may stand there

    void doActs(const std::string& acts);

    void onEnable() override;
    static void describe(Describe<ActRow>&);
};

}
