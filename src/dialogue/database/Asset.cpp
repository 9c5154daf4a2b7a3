#include "dialogue/database/Asset.h"

#include "engine/base/Describe.h"

namespace game::parlivo {

DESCRIBE(Asset) {
    d.space("Parlivo");
    d.field("id", &Asset::id);
    d.field("fields", &Asset::fields);
}

void Asset::migrateToFields() { name = Field::lookupValue(fields, "Name"); }

}
