/*
 * Compares the stars that finished levels should have brought with those that the player holds or
 * has spent on quests, and gives what is missing. The gift is limited by the number of levels that
 * look skipped.
 */
#include "quests/model/SkippedLevels.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/userdata/DelayedChanges.h"
#include "goods/claims/PlayerWallet.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "presentation/popups/LosePopup.h"
#include "presentation/rewards/StarsRewardProvider.h"
#include "quests/model/StoryOfTwo.h"

namespace game {

// No mark tells them from won ones, but these were tried so often, and never won with a move left.
static bool maybeSkipped(const LvlModel& level) {
    auto data = level.lvlUD();
    return data && data->isComplete() && StarsRewardProvider::isOfStory(level) &&
           data->tries.value() >= LosePopup::lossesUntilSkip && data->score.value() == 0;
}

void SkippedLevels::payStars() {
    auto changes = D::i<DelayedChanges>();
    auto stars = PlayerWallet::of(PlayerWallet::starResource);
    if (!stars || (changes && changes->isLocked())) return; // what was paid may still wait
    ProgressFacts facts;
    StoryOfTwo().tell(facts);
    // With 10 levels, 3 stars in hand and quests paid with 5, 2 are missing.
    int levels = int(facts.levelsWithStar.size()), missing = levels - stars->value();
    for (auto& [quest, price] : facts.paidQuests) missing -= price;
    auto all = D::i<AbstractGEManager>()->getModelManager()->getModels<LvlModel>();
    // A gap larger than the number of such levels has other causes and stays open.
    missing =
        std::min(missing, int(std::ranges::count_if(all, [](auto& level) { return maybeSkipped(*level); })));
    // The numbers belong to no particular level. What giveOnce returns is taken off, so the loop
    // moves on until the gap is closed.
    for (int i = 1; i <= levels && missing > 0; ++i)
        missing -=
            PlayerWallet::giveOnce(PlayerWallet::starResource, 1, Text::format("star_of_skipped.{0}", i));
}

}
