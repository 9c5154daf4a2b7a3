// An arrow that shows new players where their tasks are, until they have looked.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class QuestHintActivator : public Scriptlet {
public:
    static constexpr int lastLevel = 2; // of the player, by experience

    Ref<SceneNode> arrow;
    bool pressed = false;

    void onQuestLogOpen(); // from the button of the list

    void onStart() override;
    static void describe(Describe<QuestHintActivator>&);
};

}
