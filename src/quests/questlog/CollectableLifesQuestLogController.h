// The spare lives in the list of tasks, a row for each. Who takes one gets a life for it, unless there is no room; the next
// morning those that are left go.
#pragma once

#include "engine/scene/SceneNode.h"
#include "quests/questlog/LifeQuestTemplate.h"

namespace game {

class UIQuestLogWindowExtended;

class CollectableLifesQuestLogController : public Scriptlet {
public:
    Ref<UIQuestLogWindowExtended> questLog;
    Ref<SceneNode> original; // a blueprint of rows

    static int count();         // that the player could take
    void addCollectableLifes(); // below the other rows

    const std::vector<Ref<LifeQuestTemplate>>& currentTemplates() const { return currentTemplates_; }

    static void describe(Describe<CollectableLifesQuestLogController>&);

private:
    using Rows = std::vector<Ref<LifeQuestTemplate>>;

    void onTakeButtonClicked(const Ref<LifeQuestTemplate>& row);
    void onBonusTimeOut();
    static void giveLife(const Ref<LifeQuestTemplate>& row);
    Steplet take(Ref<LifeQuestTemplate> row);
    Steplet hide(Rows rows);

    Rows currentTemplates_;
};

}
