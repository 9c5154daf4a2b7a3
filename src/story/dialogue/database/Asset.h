// The base of the story's records: people, quests, places, variables and conversations.
//
// They are shared: the joined database, the quest models and whoever shows one hold the same record.
#pragma once

#include "engine/base/Object.h"
#include "story/dialogue/database/Field.h"

namespace game::parlivo {

class Asset : public Object {
public:
    int id = 0; // no other record of its kind in the database has it
    std::vector<Field> fields;
    std::string name; // the field "Name"

    // Once the fields have been read: takes over into members what stands in them.
    virtual void migrateToFields();
    virtual void deleteEmptyFields() { Field::deleteEmptyFields(fields); }

    void onLoaded() override { migrateToFields(); }
    static void describe(Describe<Asset>&);
};

}
