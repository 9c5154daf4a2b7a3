/*
 * Tells a variable's type by its "Initial Value" field; without that field it counts as text.
 */
#include "dialogue/database/Variable.h"

#include "engine/base/Describe.h"

namespace game::parlivo {

DESCRIBE(Variable) { d.base<Asset>().space("Parlivo"); }

FieldType Variable::type() const {
    auto* field = Field::lookup(fields, initialValueTitle);
    return field ? field->type : FieldType::Text;
}

}
