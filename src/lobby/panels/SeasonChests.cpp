/*
 * Works out the state of the season's chests from two sources: completed levels say how many
 * chests are open, and a wallet counter says how many were handed out. The same counter picks the
 * next award and names the next claim, so both belong together only if they are read before that
 * claim raises it.
 */
#include "lobby/panels/SeasonChests.h"

#include "core/registry/ComponentProvider.h"
#include "goods/claims/PlayerWallet.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/RuxaResources.h"

namespace game {

static std::shared_ptr<SeasonModel> season() {
    auto manager = D::i<AbstractGEManager>();
    return manager ? manager->getModelManager()->getModel<SeasonModel>(SeasonChests::seasonName) : nullptr;
}

std::shared_ptr<LvlModel> SeasonChests::nextLevel() {
    auto chests = season();
    return chests ? RuxaLevelManager::instance()->getLastAvailableLevel(chests) : nullptr;
}

int SeasonChests::taken() {
    auto counter = PlayerWallet::of(RuxaResources::openedChestsResourceName);
    return counter ? counter->value() : 0;
}

// Episodes are counted one by one, as wins don't add up across them: two levels won in each of two
// episodes open 0 + 0 chests, though 4 in one would open 1.
int SeasonChests::earned() {
    auto chests = season();
    auto levels = RuxaLevelManager::instance();
    int all = 0;
    if (chests)
        for (auto& episode : levels->getSeasonEpisodes(chests))
            all += getOpenChestsCount(
                int(std::ranges::count_if(levels->getEpisodeLevels(episode),
                                          [](auto& level) { return level->lvlUD()->isComplete(); })));
    return all;
}

std::shared_ptr<ProductModel> SeasonChests::award(int chest) {
    return D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>("chest_season_award" +
                                                                                std::to_string(chest + 1));
}

std::shared_ptr<ProductModel> SeasonChests::nextAward() {
    // The places repeat after three chests: with 4 taken, 4 % 3 = 1, and award(1) looks up
    // "chest_season_award2".
    auto product = award(taken() % chests);
    return product ? product : std::make_shared<ProductModel>();
}

Claim SeasonChests::nextClaim() {
    auto counter = PlayerWallet::of(RuxaResources::openedChestsResourceName);
    // The counter still has its old value here: after 4 chests the mark is "chest.5".
    std::string chest = "chest." + std::to_string(taken() + 1);
    return {.mark = chest, .together = Claims::givenOnce(counter->createModificationByValue(1), chest)};
}

}
