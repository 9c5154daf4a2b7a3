// What the quests of the story change on the island, in their order. The packer makes it of the scripts.
#pragma once

#include "core/game.h"
#include "engine/assets/Assetlet.h"

namespace game {

class StoryQuests : public Assetlet {
public:
    struct ThingState {
        std::string thing, state;
        static void describe(Describe<ThingState>&);
    };
    struct Quest {
        std::string name;
        int stars = 1;
        std::string thing, state;     // what changes; with a choice the state is the first look
        bool choice = false;          // the player chooses among the looks
        std::vector<ThingState> also; // changes along with it
        std::string fog;              // that goes with it; optional
        std::string picture;

        std::vector<ThingState> changes() const { // all of them
            std::vector<ThingState> all{{thing, state}};
            all.insert(all.end(), also.begin(), also.end());
            return all;
        }
        static void describe(Describe<Quest>&);
    };
    std::vector<Quest> quests;

    static Ref<StoryQuests> instance(); // an empty one when the content has none
    static void describe(Describe<StoryQuests>&);
};

}
