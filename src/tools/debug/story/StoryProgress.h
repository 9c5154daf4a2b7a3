// Moves the player along the story without playing it: the quests, the levels that bring their stars, and what stands on the
// island.
#pragma once

#include "dialogue/database/QuestModel.h"
#include "engine/base/Steplet.h"

namespace game {

class StoryProgress {
public:
    using Quest = std::shared_ptr<QuestModel>;
    using Quests = std::vector<Quest>;

    static Quests inOrder(); // as they can be played
    static Quests open();    // of them: begun, and not paid
    static Quests partsOf(const QuestModel& quest);

    static void winLevels(int count); // that bring no star
    // All before it are over, all behind it never began. The player is at its level, or has won more, and has the stars that it
    // costs, or what is left of those of the won levels.
    static void jumpTo(const Quest& quest);
    static bool spendStars();  // on as many quests as they pay for; false: on none
    static void finishPlace(); // all quests until the day is over that the story is at
    static Steplet show();     // loads the island anew, where all of that is to be seen

private:
    static void finish(const Quests& quests, int stars);
    static void takeBack(const Quests& quests);
};

}
