// A part of the island: a node with things below it, and perhaps with smaller parts. Tools and tests bring all its things
// to life at once, or check them.
#pragma once

#include "core/game.h"
#include "engine/assets/Material.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class IsoLocation : public Scriptlet {
public:
    bool loadOnStart = false;
    Ref<Material> spritesDefaultMaterial; // optional; day and night tint it

    virtual void loadLocation(); // makes the views of all states of its things anew
    // Whether each group and its things have the same states; what differs is logged.
    bool checkCompositeObjectStates() const;

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<IsoLocation>&);
};

// The whole island.
class IsoLocationsHead : public IsoLocation {
public:
    static void describe(Describe<IsoLocationsHead>&);
};

}
