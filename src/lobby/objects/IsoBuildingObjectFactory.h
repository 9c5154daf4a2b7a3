// Knows which building site stands where a thing is built, and makes it.
#pragma once

#include "lobby/objects/IsoStaticObject.h"

namespace game {

class IsoStaticBuildingObject;
class CompositeIsoStaticObject;

class IsoBuildingObjectFactory : public Scriptlet {
public:
    struct BuildObjects {
        std::string isoObjectName;
        std::string buildingObject;               // the path of its blueprint
        std::vector<std::string> availableStates; // empty: all
        std::vector<std::string> focusGroups;     // of players; empty: all
        static void describe(Describe<BuildObjects>&);
    };
    std::vector<BuildObjects> newBuildingObjects; // the first one that fits is taken
    Ref<SceneNode> buildingBark;                  // the sign over it, for builds that take time

    // Builds the state of the thing. Absent, with an error in the log, when there is no site for it.
    Ref<IsoStaticBuildingObject> build(IsoStaticObject& object, const StateOfISO& state,
                                       int64_t startTimeStamp);

    // Whether a site names this very state: then it also comes for one that takes no time, and plays to its end.
    bool isMadeFor(const IsoStaticObject& object, const StateOfISO& state) const;
    // One for a whole group, which plays before its things are built. Absent when there is none.
    Ref<IsoStaticBuildingObject> buildGroup(CompositeIsoStaticObject& group);

    void onCreate() override;
    static void describe(Describe<IsoBuildingObjectFactory>&);

private:
    Ref<IsoStaticBuildingObject> create(const IsoFieldObject& object, const std::string& state) const;
};

}
