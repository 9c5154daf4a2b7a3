// Brings people to the island when the story has come so far, and leaves away whom the story has sent away. Who is there keeps
// their place.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "story/dialogue/QuestState.h"

namespace game {

class IslandArrivals : public Scriptlet {
public:
    struct Arrival {
        std::string name;
        std::string questName;                         // empty: from the beginning
        QuestState questState = QuestState::Abandoned; // then, or later
        std::string untilQuest;                        // empty: for ever
        QuestState untilState = QuestState::Abandoned;
        int x = 0, y = 0;
        float angle = 180;
        static void describe(Describe<Arrival>&);
    };
    std::vector<Arrival> arrivals;

    bool isAway(const std::string& person) const; // for a while: they have been here, and will be again
    // Whether nobody who speaks in a conversation is away. What can be said later waits until then.
    static bool areAllHereFor(const std::string& talk);

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<IslandArrivals>&);

private:
    static bool isReached(const std::string& quest, QuestState state);
    static bool isPresent(const Arrival& arrival);
    void welcome();
};

}
