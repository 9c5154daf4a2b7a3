// Leads from the lobby to the cafe and back, for players whose story has that quest, and once it is over.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Scriptlet.h"

namespace game {

struct QuestStateChanged;

class ChangeSceneButton : public Scriptlet {
public:
    Ref<SceneNode> cafeSprite, lobbySprite; // where it leads to
    std::string questName = "reinforce_entry";

    void click();

    void onStart() override;
    static void describe(Describe<ChangeSceneButton>&);

private:
    static bool isInLobby();
    void onQuestStateChanged(const QuestStateChanged& event);
};

}
