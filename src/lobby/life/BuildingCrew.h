// Whoever is around comes to a thing of the island, works at it, and is glad once it stands. They belong to it until they may
// rest.
#pragma once

#include "lobby/objects/AbstractIsoStaticObject.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

class BuildingCrew {
public:
    explicit BuildingCrew(Ref<AbstractIsoStaticObject> thing) : thing_(std::move(thing)) {}

    void work();
    void cheer(); // with all who are in the picture
    void rest();

private:
    using Person = Ref<IsoAlive>;

    static bool canWalkTo(const IsoAlive& person, TileLight tile);
    bool hides(const IsoAlive& person) const;
    void send(const Person& person, const char* move, bool turnsAway);

    Ref<AbstractIsoStaticObject> thing_;
    std::vector<Person> people_;
    std::vector<Vec2> places_; // where they are sent
};

}
