/*
 * Each asset knows its index in one shared list and so leaves it without a search: the last one
 * moves into its place and takes over the index before the list is shortened.
 */
#include "engine/assets/Asset.h"

namespace engine {

namespace {

std::vector<Asset*>& living() {
    static auto* list = new std::vector<Asset*>; // never destroyed: assets may end while the program does
    return *list;
}

}

Asset::Asset() : place_(living().size()) { living().push_back(this); }

// Goes through Asset() so that the copy enters the list with a place of its own; the other's index
// would be wrong for it.
Asset::Asset(const Asset& other) : Asset() { name = other.name; }

Asset::~Asset() {
    living()[place_] = living().back();
    living()[place_]->place_ = place_;
    living().pop_back();
}

const std::vector<Asset*>& Asset::all() { return living(); }

}
