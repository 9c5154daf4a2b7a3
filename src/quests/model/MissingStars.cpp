/*
 * Works out how many stars the player should have earned, one for each won level of the story, and
 * makes up for those that neither the wallet nor the prices of paid quests account for.
 */
#include "quests/model/MissingStars.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/userdata/DelayedChanges.h"
#include "goods/claims/PlayerWallet.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "presentation/rewards/StarsRewardProvider.h"
#include "quests/model/StoryOfTwo.h"

namespace game {

// One that only counts as won, for who tries things out, may have brought no star.
static bool wasPlayed(const LvlModel& level) {
    auto data = level.lvlUD();
    return data && data->isComplete() && data->tries.value() > 0 && StarsRewardProvider::isOfStory(level);
}

void MissingStars::pay() {
    auto changes = D::i<DelayedChanges>();
    auto stars = PlayerWallet::of(PlayerWallet::starResource);
    if (!stars || (changes && changes->isLocked())) return; // what was paid may still wait
    auto all = D::i<AbstractGEManager>()->getModelManager()->getModels<LvlModel>();
    int levels = int(std::ranges::count_if(all, [](auto& level) { return wasPlayed(*level); }));
    int missing = levels - stars->value();
    ProgressFacts facts;
    StoryOfTwo().tell(facts);
    for (auto& [quest, price] : facts.paidQuests) missing -= price;
    // With 10 such levels, a balance of 4 and paid prices of 3 and 2, 10 - 4 - 5 leaves 1 to give.
    // The numbers start at 1 each time, so claims used before are met again, and only what
    // giveOnce returns lowers the count.
    for (int i = 1; i <= levels && missing > 0; ++i)
        missing -=
            PlayerWallet::giveOnce(PlayerWallet::starResource, 1, Text::format("star_of_skipped.{0}", i));
}

}
