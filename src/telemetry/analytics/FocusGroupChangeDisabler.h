// Who has begun with a story stays with it: no focus group changes the quests once the player has paid for one.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

struct QuestStateChanged;

class FocusGroupChangeDisabler : public Scriptlet {
public:
    void onStart() override;
    static void describe(Describe<FocusGroupChangeDisabler>&);

private:
    void onQuest(const QuestStateChanged& quest);
};

}
