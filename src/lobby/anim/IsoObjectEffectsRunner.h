// One effect that visits the things of the island, such as a butterfly that likes what has been restored: it stays with one
// for some seconds and then goes to another, by chance.
#pragma once

#include "lobby/objects/AbstractIsoStaticObject.h"

namespace game {

class IsoObjectEffectsRunner : public Scriptlet {
public:
    struct EffectsObject {
        std::string isoObjectName;
        std::vector<std::string> fields; // the states in which it is visited
        Vec2 effectLocalPosition;
        static void describe(Describe<EffectsObject>&);
    };

    Ref<SceneNode> effect; // a blueprint
    float time = 5;        // seconds with each thing
    std::vector<EffectsObject> effectObjects;

    void onStart() override { startSteplet(run()); }
    static void describe(Describe<IsoObjectEffectsRunner>&);

private:
    Steplet run();
    std::vector<std::pair<Ref<SceneNode>, Vec2>> places() const; // the things that can be visited now
};

}
