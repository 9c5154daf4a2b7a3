#include "tools/runs/chance/ChanceVisit.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/StoryQuests.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/scene/Time.h"
#include "goods/claims/PlayerWallet.h"
#include "models/catalogue/EpisodeModel.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/Match3LevelManager.h"
#include "tools/runs/Leftovers.h"

namespace game {

ChanceVisit::ChanceVisit(const RunArguments& arguments, const Plan& plan, std::string diary)
    : WorkshopRun(arguments), plan_(plan), diaryFile_(std::move(diary)), setting_(Act::read(plan.acts)),
      child_(plan.seed) {}

void ChanceVisit::prepare() {
    Log::setFilter(Log::Level::Warning);
    diary_ = JSONNode::parse(Files::read(diaryFile_).value_or("{}"));
    if (!diary_.isObject()) diary_ = JSONClass();
    player_.emplace(plan_.seed);
    books_ = std::make_shared<EventBooks>(diary_);
    books_->tells = false;
    WorkshopRun::prepare();
}

bool ChanceVisit::act() {
    player_->listen();
    books_->look();
    if (!hasTakenOver_) {
        touch();
        return true;
    }
    player_->play();
    constexpr double longest = 1500; // seconds
    if (Time::real() > longest) find_ = "the visit never ends: " + whatIsSeen();
    if (player_->isOver() && books_->isSettled()) find_ = whatIsWrong();
    return find_.empty() && (!player_->isOver() || !books_->isSettled());
}

void ChanceVisit::touch() {
    constexpr double longestSetting = 40; // seconds
    try {
        setting_.play();
    } catch (const Error&) { // this player can't have it now
        setting_ = ActScript();
    }
    if (!since_ && (setting_.rest().empty() || Time::real() > longestSetting)) since_ = Time::real();
    if (!since_) return;
    double time = Time::real() - *since_;
    if (plan_.killed && time > *plan_.killed) end(true);
    if (time < plan_.touching) return child_.play();
    child_.letGo();
    hasTakenOver_ = true;
    player_->takeOver();
}

void ChanceVisit::look(Engine&) { notes_.look(frame_); }

bool ChanceVisit::play() {
    WorkshopRun::play();
    end(false);
    return find_.empty();
}

void ChanceVisit::end(bool isKilled) {
    Files::replace(diaryFile_, diary_.toString());
    Files::replace(diaryFile_ + ".touches", notes_.text());
    if (!isKilled) return;
    std::fflush(stdout);
    std::_Exit(0);
}

// Each level brings a star, and the tasks cost them.
std::string ChanceVisit::whatIsWrong() const {
    if (!player_->complaint().empty()) return player_->complaint();
    if (!books_->complaint().empty()) return books_->complaint();
    auto models = D::i<AbstractGEManager>()->getModelManager();
    int stars = 0;
    auto levels = std::dynamic_pointer_cast<Match3LevelManager>(D::i<AbstractGEManager>()->getLevelManager());
    for (auto& episode : levels->getSeasonEpisodes(levels->mainSeason()))
        for (auto& level : levels->getEpisodeLevels(episode)) stars += level->lvlUD()->isComplete();
    for (auto& quest : StoryQuests::instance()->quests)
        if (models->getModel<QuestModel>(quest.name)->questUserData()->state.value() >=
            QuestModelUserData::SUCCESS_STATE_IND)
            stars -= quest.stars;
    int has = PlayerWallet::of(PlayerWallet::starResource)->balance();
    return has == stars ? "" : Text::format("there are {0} stars, and not {1}", has, stars);
}

}
