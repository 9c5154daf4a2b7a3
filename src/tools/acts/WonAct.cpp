/*
 * Makes a new account look as if its first so many levels had been won. begin() spends one star
 * for each level on the story's quests, in their order, and gives FMUserDataBinder the first quest
 * that can't be paid. winLevels() then waits for the level catalogue, writes the booster marks and
 * the completed levels in one batch, and puts the stars left over into the wallet.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "dialogue/database/StoryQuests.h"
#include "engine/base/Describe.h"
#include "goods/claims/PlayerWallet.h"
#include "models/catalogue/EpisodeModel.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/Match3LevelManager.h"
#include "models/config/BoostOpenings.h"
#include "presentation/popups/PreingameBoostShelf.h"
#include "presentation/scenarios/FreeBoostersScenario.h"
#include "quests/model/FMUserDataBinder.h"

namespace game {

namespace {

// A new player who has won so many levels, and has spent the stars on the story's tasks.
class WonAct : public Act {
public:
    WonAct() : Act("won", "a new player who has won so many levels", "--won", When::Launching) {
        takes("levels", levels_);
    }
    void begin() override {
        // With 10 levels and quests that cost 3, 4 and 5, the first two are paid, 3 stars are
        // left, and the third quest is next.
        int stars = levels_;
        // Stays so when the stars pay for all the quests.
        std::string next = FMUserDataBinder::afterTheLast;
        for (auto& quest : StoryQuests::instance()->quests) {
            if (quest.stars > stars) {
                next = quest.name;
                break;
            }
            stars -= quest.stars;
        }
        FMUserDataBinder::firstQuest = next;
        StepletRunner::immortalInstance()->runSteplet(winLevels(levels_, stars));
    }
    static void describe(Describe<WonAct>&);

private:
    static Steplet winLevels(int count, int stars) {
        std::shared_ptr<Match3LevelManager> levels;
        // The manager and its main season may not be there yet, so both are looked up again after
        // each frame.
        while (!levels || !levels->mainSeason()) {
            co_yield nullptr;
            if (auto manager = D::i<AbstractGEManager>())
                levels = std::dynamic_pointer_cast<Match3LevelManager>(manager->getLevelManager());
        }
        if (levels->getUserLevel() > 1) co_return; // no new player
        UDModifications changes;
        // A boost whose level lies from 1 to count gets both marks: with a count of 10, level 10
        // is in and level 11 is out. This loop must come before the next one, which uses count up.
        for (auto& boost : BoostOpenings::instance()->boosts) // given with their levels, and used up
            if (boost.level > 0 && boost.level <= count)
                for (auto& mark : {PreingameBoostShelf::giftMark(boost.resource),
                                   boost.resource + FreeBoostersScenario::afterWin})
                    changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
                        mark, PersistentPrefUserData::dataFieldName, "1"));
        // count runs down across the episodes, so the levels completed are the first ones in the
        // catalogue's order, even when they span several episodes.
        for (auto& episode : levels->getSeasonEpisodes(levels->mainSeason()))
            for (auto& level : levels->getEpisodeLevels(episode))
                if (count-- > 0)
                    std::ranges::copy(
                        LvlUserData::createLvlStateModification(level->id, LvlUserData::LVL_STATE_COMPLETED),
                        std::back_inserter(changes));
        Player::data()->applyUDModifications(changes, {.mayWait = false});
        PlayerWallet::add(PlayerWallet::starResource, stars);
    }

    int levels_ = 0;
};

DESCRIBE(WonAct) { d.base<Act>().creates<Act>(); }

}

}
