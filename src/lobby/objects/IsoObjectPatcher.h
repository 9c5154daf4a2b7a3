// Brings the island in line with the story, once in each run of the game: for a quest in some state it names the states
// in which a thing or person may be then. Of the patches that apply to one of them, that of the latest quest counts.
// Those for what the quests build need not be written: they follow from the scripts.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "dialogue/QuestState.h"
#include "engine/base/OrderedMap.h"
#include "lobby/objects/IsoFieldObject.h"

namespace game {

class IsoObjectPatcher : public SingletonAssetlet<IsoObjectPatcher> {
public:
    using Objects = OrderedMap<std::string, Ref<IsoFieldObject>>;

    struct BasePatchData {
        std::string questName, isoObjectName;
        QuestState questState = QuestState::FinalState;
        static void describe(Describe<BasePatchData>&);
    };
    struct IsoStaticPatchData : BasePatchData {
        std::vector<std::string> isoObjectStates; // a thing in none of them gets the first
        static void describe(Describe<IsoStaticPatchData>&);
    };
    struct IsoAlivePatchData : BasePatchData {
        std::string stateName; // how a person looks
        static void describe(Describe<IsoAlivePatchData>&);
    };
    struct IsoAliveObjectPatchData : BasePatchData {
        bool enable = true; // whether a person is there
        static void describe(Describe<IsoAliveObjectPatchData>&);
    };
    std::vector<IsoStaticPatchData> patches;
    std::vector<IsoAlivePatchData> isoAlivePatches;
    std::vector<IsoAliveObjectPatchData> isoAliveEnablePatches;

    void patchThings(const Objects& objects) const;
    void patchPeople(const Objects& objects); // once all of them are there; the last step
    void patchAgain() { isPatched_ = false; } // at the next visit: the story is elsewhere now

    static void describe(Describe<IsoObjectPatcher>&);

private:
    static std::vector<IsoStaticPatchData> ofStory(const Objects& objects);

    bool isPatched_ = false;
};

}
