// Which quest of the story the player is at, for those who play it by code.
#pragma once

#include "core/game.h"
#include "dialogue/database/StoryQuests.h"
#include "engine/scene/Scriptlet.h"
#include "lobby/objects/AbstractIsoStaticObject.h"

namespace game {

class StoryTasks : public Scriptlet {
public:
    using Quest = StoryQuests::Quest;

    const Quest* current() const; // open, or being done; null when all is done
    bool isOpen() const;          // the current one: somebody has asked for it, and it isn't paid
    bool isPaid() const;
    bool canPay() const;                        // the stars suffice for the current one, which is open
    bool doIt();                                // false when it can't be done now
    Ref<AbstractIsoStaticObject> thing() const; // of the current one

    void onCreate() override;
    static void describe(Describe<StoryTasks>&);

private:
    Ref<StoryQuests> story_;
};

}
