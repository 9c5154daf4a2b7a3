/*
 * Plays one start of the game, frame by frame. In each act() the player listens and the books look
 * before bring() plays the script; once since_ is set, touch() lets the child's hand play, and
 * after plan_.touching seconds the sensible player has the phone for good. The verdict lands in
 * find_, while the diary in the plan's folder is read at the beginning and written back at the
 * end.
 */
#include "tools/runs/chance/ChanceVisit.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/StoryQuests.h"
#include "engine/base/Error.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "goods/claims/PlayerWallet.h"
#include "models/catalogue/EpisodeModel.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/Match3LevelManager.h"
#include "tools/runs/Leftovers.h"

namespace game {

static constexpr const char* diaryName = "diary.json";

// Acts and surprises are read as one script, so that bring() can tell from what is left of it when
// the acts are done.
ChanceVisit::ChanceVisit(const RunArguments& arguments, const Plan& plan)
    : WorkshopRun(arguments), plan_(plan), script_(Act::read(plan.acts + plan.surprises)), child_(plan.seed) {
}

void ChanceVisit::prepare() {
    Log::setFilter(Log::Level::Warning);
    // Without a diary in the folder the books begin empty. It has to be read before the books are
    // made from it.
    diary_ = JSONNode::parse(Files::read(plan_.folder / diaryName).value_or("{}"));
    player_.emplace(plan_.seed);
    books_ = std::make_shared<EventBooks>(diary_);
    books_->tells = false;
    WorkshopRun::prepare();
}

bool ChanceVisit::play() {
    WorkshopRun::play();
    write();
    return find_.empty();
}

void ChanceVisit::write() const {
    Files::replace(plan_.folder / diaryName, diary_.toString());
    Files::replace(plan_.folder / touches, notes_.text());
}

bool ChanceVisit::act() {
    constexpr double longest = 1500; // seconds
    player_->listen();
    books_->look();
    bring();
    hasTakenOver_ ? player_->play() : touch();
    if (now() > longest) find_ = "the visit never ends: " + whatIsSeen();
    bool isOver = player_->isOver() && books_->isSettled();
    // An end in this same frame replaces the message about the time limit with the real verdict,
    // which may be empty.
    if (isOver || !player_->watch().error().empty()) find_ = whatIsWrong();
    return find_.empty() && !isOver;
}

// What this player can't have now is left out, and what never comes isn't waited for.
void ChanceVisit::bring() {
    constexpr double longest = 40; // seconds
    constexpr double patience = 2; // seconds, with a window or a talk that came first
    // free_ keeps up with the clock until an obstacle appears, so the difference is how long it
    // has stood. After the touches began nobody makes way any more.
    if (since_ || script_.obstacle().empty()) free_ = now();
    if (now() - free_ > patience) {
        player_->makeWay();
        free_ = now();
    }
    try {
        script_.play();
    } catch (const Error&) {
        // The rest is dropped, surprises too; nothing is left then, so the touches can begin.
        script_ = ActScript();
    }
    constexpr double start = 4; // seconds, after which the player is there
    // With 3 acts and 2 surprises, 5 are left at first, and the touches begin when 2 are left and
    // 4 seconds have passed, or after 40 seconds at the latest.
    bool isSet = script_.left() <= Act::read(plan_.surprises).size() && now() > start;
    if (!since_ && (isSet || now() > longest)) since_ = now();
}

void ChanceVisit::touch() {
    if (!since_) return;
    double time = now() - *since_;
    if (plan_.killed && time > *plan_.killed) {
        // _Exit runs no destructors and flushes no streams, and play() won't get to its own
        // write(), so both are done by hand.
        write();
        std::fflush(stdout);
        std::_Exit(0);
    }
    if (!plan_.away.empty() && time > plan_.away.begin()->first) {
        // The earliest entry is taken out, so it comes once. One that is due later than
        // plan_.touching never comes, as the player has taken over by then.
        double seconds = plan_.away.extract(plan_.away.begin()).mapped();
        notes_.onPutAway(frame_, seconds);
        return Engine::putAway(seconds);
    }
    if (time < plan_.touching) return child_.play();
    child_.letGo();
    hasTakenOver_ = true;
    player_->takeOver();
}

std::string ChanceVisit::whatIsWrong() {
    if (auto& error = player_->watch().error(); !error.empty()) return error;
    if (!player_->complaint().empty()) return player_->complaint();
    return books_->complaint().empty() ? whatIsWrongWithStars() : books_->complaint();
}

// Each level of the story brings one, and its tasks cost them.
std::string ChanceVisit::whatIsWrongWithStars() {
    auto manager = D::i<AbstractGEManager>();
    auto levels = std::dynamic_pointer_cast<Match3LevelManager>(manager->getLevelManager());
    int stars = 0, has = PlayerWallet::of(PlayerWallet::starResource)->balance();
    for (auto& episode : levels->getSeasonEpisodes(levels->mainSeason()))
        for (auto& level : levels->getEpisodeLevels(episode)) stars += level->lvlUD()->isComplete();
    for (auto& quest : StoryQuests::instance()->quests) {
        auto model = manager->getModelManager()->getModel<QuestModel>(quest.name);
        bool isPaid = model->questUserData()->state.value() >= QuestModelUserData::SUCCESS_STATE_IND;
        if (isPaid) stars -= quest.stars;
    }
    // With 12 levels complete and paid tasks of 1, 2 and 3 stars, 6 have to be there.
    return has == stars ? "" : Text::format("there are {0} stars, and not {1}", has, stars);
}

}
