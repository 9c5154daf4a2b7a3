// Decides which fogs lie over the island, anew with each change of a quest. Each unique one is judged for itself; of the
// linear ones, which are a chain, only the first that has to be there is shown. Others wait for a bundle.
#pragma once

#include "lobby/fog/BundleDependantFogOfWar.h"
#include "lobby/fog/QuestDependantFogOfWar.h"

namespace game {

class FogOfWarManager : public Scriptlet {
public:
    std::vector<Ref<QuestDependantFogOfWar>> linearFogs, uniqueFogs;
    std::vector<Ref<BundleDependantFogOfWar>> bundleDependant;

    void init(); // once the island stands
    Ref<QuestDependantFogOfWar> findUnique(const std::string& fogName) const;
    static bool hidesPersonOn(Vec2 tile); // or part of them
    void checkQuestDependableFogs();
    // A unique one fades. Of the chain the next one is shown in its place.
    void disableFogByName(const std::string& fogName, float duration);

    void onCreate() override;
    static void describe(Describe<FogOfWarManager>&);

private:
    void checkBundleFogs();

    float drift_ = 0; // seconds in which one of the chain goes; those that aren't due are never seen
};

}
