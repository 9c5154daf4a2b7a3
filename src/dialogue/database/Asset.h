// The base of the story's records: people, quests, places, variables and conversations.
//
// They are shared: the joined database, the quest models and whoever shows one hold the same record.
#pragma once

#include "dialogue/database/Field.h"
#include "engine/base/Object.h"

namespace game::parlivo {

class Asset : public Object {
public:
    int id = 0; // no other record of its kind in the database has it
    std::vector<Field> fields;
    std::string name; // the field "Name"

    // Takes over into members what stands in the fields. The database does it for all when it is loaded; whoever makes
    // records calls it themselves.
    virtual void migrateToFields();
    virtual void deleteEmptyFields() { Field::deleteEmptyFields(fields); }

    static void describe(Describe<Asset>&);
};

}
