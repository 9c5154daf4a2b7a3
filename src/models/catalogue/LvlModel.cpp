/*
 * Answers questions about a level from its links and its board. Its number comes from the chain of
 * previous levels and is stored in each level that the walk passes, so later calls are cheap but
 * don't notice changed links. Whether it is the first one depends on its episode and season, and
 * whether it is a bonus level on a board that has to be loaded before.
 */
#include "models/catalogue/LvlModel.h"

#include "models/catalogue/LvlUserData.h"
#include "models/elements/BlockKinds.h"
#include "models/ingame/InGameModel.h"

namespace game {

DESCRIBE(LvlModel) {
    using M = LvlModel;
    d.base<GEModel>()
        .creates<GEModel, int, std::string>()
        .tag(geModelAttribute, "level")
        .tag(serverModelType, "Levels");
    d.field("Title", &M::title, &M::setTitle).tag(modelField, "title");
    d.field("Stars", &M::stars, &M::setStars).tag(modelField, "stars");
    d.field("Cooldown", &M::cooldown, &M::setCooldown).tag(modelField, "cooldown");
    d.field("EpisodeId", &M::episodeId, &M::setEpisodeId).tag(modelField, "episode_id");
    d.field("PrevLvlId", &M::prevLvlId, &M::setPrevLvlId).tag(modelField, "prev_level_id");
}

std::string LvlModel::title() const {
    // "007" is shown as "7", and "noTitle" stays as it is. title_ itself keeps the stored text.
    auto number = Text::parse<int>(title_);
    return number ? Text::toText(*number) : title_;
}

void LvlModel::setInGame(std::shared_ptr<InGameModel> inGame) {
    if (inGame == inGame_) return;
    // Also for a null board, since removing it is a change. The same board again returns before
    // this.
    setStatus(GEMStatus::Modified);
    inGame_ = std::move(inGame);
    if (!inGame_) return;
    inGame_->id = id;
    inGame_->name = name();
}

std::shared_ptr<LvlModel> LvlModel::clone() const {
    auto copy = std::static_pointer_cast<LvlModel>(GEModel::clone());
    // Written directly and not through setInGame, which would mark the copy as modified.
    if (inGame_) copy->inGame_ = inGame_->deepClone();
    return copy;
}

std::shared_ptr<LvlUserData> LvlModel::lvlUD() const {
    return std::dynamic_pointer_cast<LvlUserData>(userData());
}

int LvlModel::calcLvlNumber() const {
    if (lvlNumber_ >= 0) return lvlNumber_;
    // Levels without a number, this one first. The 0 ends the walk if they follow each other in a circle.
    std::vector<const LvlModel*> levels{this};
    lvlNumber_ = 0;
    auto previous = prevLvl();
    // Goes back to the first level that has a number, or to the start of the chain. It is a loop,
    // so a long chain doesn't deepen the call stack.
    for (; previous && previous->lvlNumber_ < 0; previous = previous->prevLvl()) {
        previous->lvlNumber_ = 0;
        levels.push_back(previous.get());
    }
    int number = previous ? previous->lvlNumber_ + 1 : 0;
    // Runs from the earliest level to this one. For A, B, C without numbers the list is C, B, A,
    // and they get 0, 1, 2. If A already had 4, the walk would stop there and give B 5 and C 6.
    for (auto level = levels.rbegin(); level != levels.rend(); ++level) (*level)->lvlNumber_ = number++;
    return lvlNumber_;
}

bool LvlModel::isFirstLevel() const {
    auto episode = this->episode();
    auto season = episode ? episode->season() : nullptr;
    // A level without an episode, or whose episode has no season, doesn't count as the first.
    return season && season->isMain() && !episode->previousEpisode() && !prevLvl();
}

bool LvlModel::isBonusLevel() const {
    // Without a board the answer is false, so it can change once the board is set.
    if (!inGame_) return false;
    // One goal is enough: it must be about blocks, and its target, looked up on this board, must
    // be a coin block. A target that isn't found gives a null cast and doesn't count.
    return std::ranges::any_of(inGame_->winConditionModels, [this](auto& goal) {
        auto blocks = std::dynamic_pointer_cast<BlockWinConditionModel>(goal);
        return blocks && std::dynamic_pointer_cast<BonusCoinBlockModel>(
                             inGame_->getBlockModelByID(blocks->targetBlock));
    });
}

std::string LvlModel::backgroundAssetName() const {
    auto episode = this->episode();
    return episode ? episode->name() : defaultBgAssetName;
}

}
