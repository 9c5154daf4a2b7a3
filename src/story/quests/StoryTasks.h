// The quests of the story as the list of tasks shows them, one after the other.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "lobby/world/objects/AbstractIsoStaticObject.h"
#include "story/dialogue/database/StoryQuests.h"

namespace game {

struct QuestStateChanged;

class StoryTasks : public Scriptlet {
public:
    using Quest = StoryQuests::Quest;

    const Quest* current() const; // open, or being done; null when all is done
    const Quest* after() const;   // comes next; null when there is none
    const Quest* before() const;  // was done last; null when there is none
    bool isOpen() const;          // the current one: somebody has asked for it, and it isn't paid
    bool isPaid() const;
    bool canPay() const;                        // the stars suffice for the current one, which is open
    bool doIt();                                // false when it can't be done now
    Ref<AbstractIsoStaticObject> thing() const; // of the current one

    void onCreate() override;
    void onStart() override { startSteplet(goOn()); }
    static void describe(Describe<StoryTasks>&);

private:
    void onQuestStateChanged(const QuestStateChanged& event);
    Steplet goOn();
    int indexOfCurrent() const;
    void finish(const Quest& quest) const;

    Ref<StoryQuests> story_;
};

}
