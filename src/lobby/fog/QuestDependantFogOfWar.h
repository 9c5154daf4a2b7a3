// Hides a part of the island until one of its quests reaches one of the states named for it. A quest that nobody knows
// lifts it, too.
#pragma once

#include "dialogue/QuestState.h"
#include "engine/base/Easing.h"
#include "engine/draw/SpriteRenderer.h"
#include "lobby/fog/AbstractFogOfWar.h"

namespace game {

class QuestDependantFogOfWar : public AbstractFogOfWar {
public:
    struct QuestAndStatePair {
        std::string questName;
        std::vector<QuestState> questStates;
        static void describe(Describe<QuestAndStatePair>&);
    };
    std::vector<QuestAndStatePair> dependencies; // none: it always stays
    float scaleTo = 1.7f;                        // of its pictures, when they have faded
    std::vector<Vec2> drifts;                    // how far each of them moves meanwhile

    bool shouldBeActive() const override;
    void enableFog() override;                    // one that has drifted off doesn't come back
    void disableFog(float duration = 0) override; // one that fades already goes on
    bool isFading() const { return fade_.isRunning(); }

    static void describe(Describe<QuestDependantFogOfWar>&);

private:
    struct Layer {
        Ref<SpriteRenderer> renderer;
        Vec3 place;
    };
    Steplet disappear(float duration);
    void show(float share); // 1: nothing is left

    std::vector<Layer> layers_;
    bool hasDrifted_ = false;
    Steplet fade_;
};

}
