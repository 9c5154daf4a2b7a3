// Puts the records of a database into the tables that scripts see; see DialogueLua.
#pragma once

#include "dialogue/database/DialogueDatabase.h"

namespace game {

class DatabaseLua {
public:
    // What is known already stays as it is.
    static void add(const parlivo::DialogueDatabase& database);
};

}
