// What the player has made of a thing or person of the island: one JSON object, stored as the text "data".
//
// Things keep their state ("stName"), the states that were bought ("stNameBought") and a running build ("buildStName",
// "buildStartedAt"); old progress has states by their index ("st", "stBought", "buildState"). People keep how they look
// ("vstate") and, for each scene, where they stand. The stored text has an apostrophe at each end, which nobody reads.
#pragma once

#include "core/json/JSONNode.h"
#include "data/entities/GEUserData.h"
#include "engine/base/Vec3.h"

namespace game {

class IsoModelUserData : public GEUserData {
public:
    static constexpr const char *mainLobbySceneTag = "lobby", *dataFieldName = "data";
    struct Keys { // of the JSON object
        static constexpr const char *state = "st", *stateName = "stName", *boughtStates = "stBought",
                                    *boughtStateNames = "stNameBought", *buildStartedAt = "buildStartedAt",
                                    *buildState = "buildState", *buildStateName = "buildStName",
                                    *active = "active", *x = "pX", *y = "pY", *z = "pZ", *view = "vstate",
                                    *angle = "angle", *lastTrigger = "lastTrigger",
                                    *lastAnimState = "lastAnimState";
    };

    explicit IsoModelUserData(GEModel& model);

    static bool isLobby(); // people keep where they stand for each scene

    const std::string& data() const { return data_.value(); }
    JSONNode json() const; // a copy of its own, never nothing
    // In the lobby the object itself, elsewhere the part of it that is named like the scene.
    JSONNode currentSceneUserDataJson() const;

    // What is missing reads as empty, 0 for stateInd, and -1 for the build.
    std::string stateName() const { return text(Keys::stateName); }
    int stateInd() const { return number(Keys::state, 0); }
    std::optional<std::vector<std::string>> boughtStateNames() const;
    std::vector<int> boughtStateInds() const;
    int64_t buildStartedAt() const;
    std::string buildStateName() const { return text(Keys::buildStateName); }
    int buildStateInd() const { return number(Keys::buildState, -1); }
    std::string currentViewStateName() const { return text(Keys::view); }

    // Of the present scene.
    std::optional<bool> isCharacterActive() const;
    std::optional<Vec3> coordinates() const;
    float angle() const;
    std::string lastTrigger() const { return currentSceneUserDataJson()[Keys::lastTrigger].value(); }
    std::string lastAnimStateName() const { return currentSceneUserDataJson()[Keys::lastAnimState].value(); }

    // Null when the text says what is stored already.
    UDModification::Pointer createModification(const std::string& newParams) const;

    // What was bought stays, on whatever device. Of two devices' states the one that the player reached after the other
    // counts, or else the later one.
    std::shared_ptr<UDModification> preprocessModification(std::shared_ptr<UDModification> modification,
                                                           bool serverSync) const override;

    static void describe(Describe<IsoModelUserData>&);

private:
    std::string text(const char* key) const;
    int number(const char* key, int otherwise) const;
    const JSONNode& tree() const; // for reading; never nothing

    GEUDFieldString data_;
    mutable std::string parsed_; // the text that the tree was read from
    mutable JSONNode tree_;
};

}
