// Brings people to the island when the story has come so far. Who has been there keeps their place.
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
        int x = 0, y = 0;
        float angle = 180;
        static void describe(Describe<Arrival>&);
    };
    std::vector<Arrival> arrivals;

    void onStart() override;
    static void describe(Describe<IslandArrivals>&);

private:
    void welcome();
};

}
