// The kinds of entities that the game itself has, and where each is stored. Other parts of the game bring theirs along:
// see GEModule.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct EntityKind {
    const Type& type;
    const char* jsonPath;           // in a document with all entities; null: never there
    const char* table;              // of the database of static entities; null: not there
    const Type* userData = nullptr; // the class of the player's data

    static const std::vector<EntityKind>& all();
};

}
