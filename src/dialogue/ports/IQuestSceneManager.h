// Leads to the scene in which a quest happens. As long as nobody is registered, all happen in the present one.
#pragma once

#include "dialogue/QuestScene.h"

namespace game {

class IQuestSceneManager {
public:
    virtual ~IQuestSceneManager() = default;

    virtual bool isThisCurrentScene(QuestScene scene) const = 0;
    virtual void loadScene(QuestScene scene) = 0;
};

}
