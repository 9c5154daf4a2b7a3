// Adds quests that no script tells of, for what a scene does by itself and keeps as a quest's progress.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class VirtualQuestModelCreator : public Scriptlet {
public:
    std::vector<std::string> questNames;

    void onStart() override;
    static void describe(Describe<VirtualQuestModelCreator>&);
};

}
