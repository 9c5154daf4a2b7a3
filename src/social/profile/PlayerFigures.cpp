/*
 * Adds up the figures of the player's progress: levels, restored things, helped friends and the
 * first day. count() works them out anew from the level and quest data and reads the rest from the
 * preferences, where addHelpedFriends() and FirstDay put it. Nothing is cached, so each call walks
 * through the main season's levels and the story's quests.
 */
#include "social/profile/PlayerFigures.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/StoryQuests.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

namespace {

// Levels are won in their order: a win that took more tries begins a new row.
void countLevels(PlayerFigures& figures) {
    auto manager = RuxaLevelManager::instance();
    if (!manager || !manager->mainSeason()) return;
    int row = 0;
    for (auto& episode : manager->getSeasonEpisodes(manager->mainSeason()))
        for (auto& level : manager->getEpisodeLevels(episode)) {
            ++figures.levels;
            auto data = level->lvlUD();
            // An unfinished level counts among the levels but doesn't break the row.
            if (!data || !data->isComplete()) continue;
            ++figures.levelsWon;
            figures.wonAtFirstTry += data->isWonAtFirstTry();
            // Wins at the first, first, third and first try give rows of 1, 2, 1 and 2, so the
            // longest is 2. The win that took more tries counts as the first of its new row.
            row = data->isWonAtFirstTry() ? row + 1 : 1;
            figures.longestRow = std::max(figures.longestRow, row);
        }
}

// A thing is restored with its last quest.
void countThings(PlayerFigures& figures) {
    auto models = D::i<AbstractGEManager>()->getModelManager();
    std::map<std::string, bool> isRestored;
    for (auto& quest : StoryQuests::instance()->quests) {
        if (quest.thing.empty()) continue;
        auto model = models->getModel<QuestModel>(quest.name);
        auto data = model ? model->questUserData() : nullptr;
        // Later quests overwrite earlier ones of the same thing, so the order of the story's
        // quests matters: the last one decides. A quest without a model or data leaves its thing
        // unrestored.
        isRestored[quest.thing] = data && data->state.value() >= QuestModelUserData::SUCCESS_STATE_IND;
    }
    figures.things = int(isRestored.size());
    figures.thingsRestored =
        int(std::ranges::count(isRestored, true, &std::pair<const std::string, bool>::second));
}

}

PlayerFigures PlayerFigures::count() {
    PlayerFigures figures;
    countLevels(figures);
    countThings(figures);
    auto prefs = D::i<IPersistentPrefs>();
    figures.friendsHelped = prefs->getSum(friendsHelpedSum);
    // Without a readable date the first day is today.
    figures.firstDay = parseDateTime(prefs->getString(firstDayPref, "")).value_or(DateTimeProvider::now());
    return figures;
}

void PlayerFigures::addHelpedFriends(int count) {
    if (count) D::i<IPersistentPrefs>()->addToSum(friendsHelpedSum, count);
}

}
