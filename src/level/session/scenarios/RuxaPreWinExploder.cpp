#include "level/session/scenarios/RuxaPreWinExploder.h"

#include "core/registry/ComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "level/blocks/bonus/MagicCandyBlock.h"
#include "level/board/DamagingManager.h"
#include "level/board/InGameGrid.h"
#include "level/goals/InGameResource.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/SeasonModel.h"

namespace game {

namespace {

constexpr int maxPasses = 12;
constexpr const char *bomb = "bigBombBlockView", *firework = "fireworkBlockView", *jelly = "jellyBlockView";

}

DESCRIBE(RuxaPreWinExploder) {
    d.base<Scriptlet>();
    d.field("delta", &RuxaPreWinExploder::delta);
    d.field("generateDelta", &RuxaPreWinExploder::generateDelta);
}

void RuxaPreWinExploder::init(Ref<AbstractInGameCycleController> session) {
    session_ = std::move(session);
    addMultiplier("level", session_->currentLvl()->inGame()->goldMultiplier);
    auto all = D::i<GameParameters>();
    if (!all) return;
    auto parameters = all->data()["wonLevelReward"];
    movesPerBomb_ = std::max(1, int(parameters.getFloat("bombsMult", float(movesPerBomb_))));
    if (auto bombs = parameters["bombNum"]; bombs.count() > 0) {
        bombsForMoves_.clear();
        for (int i = 0; i < bombs.count(); ++i) bombsForMoves_.push_back(std::max(0, bombs[i].asInt()));
    }
    if (auto views = parameters["blockViewiewToCoins"]; views.count() > 0) {
        for (auto& view : views.getKeys()) coins_[view] = views.getInt(view);
    }
}

int RuxaPreWinExploder::coins(const BlockModel& model) const {
    if (coins_.empty()) return model.coins;
    auto found = coins_.find(model.view);
    return found == coins_.end() ? 0 : found->second;
}
int RuxaPreWinExploder::coins(const CellPosition& position) const {
    return position.block() ? coins(*position.block()->blockModel) : 0;
}

bool RuxaPreWinExploder::isPreWinEnabled(const LvlModel& lvl) {
    auto season = lvl.episode() ? lvl.episode()->season() : nullptr;
    return season && ((season->isMain && lvl.calcLvlNumber() >= 3) || season->id == chestSeason);
}

// Moves that don't make a whole bomb become fireworks.
RuxaPreWinExploder::Bonuses RuxaPreWinExploder::bonusesFor(int moves) const {
    int bombs = bombsForMoves_[size_t(std::clamp(moves, 0, int(bombsForMoves_.size()) - 1))];
    return {bombs, std::max(0, moves - bombs * movesPerBomb_)};
}

RuxaPreWinExploder::Bonuses RuxaPreWinExploder::bonusesForRest() const {
    auto& resources = session_->currentInGameResources();
    auto time = std::ranges::find_if(resources, &InGameResource::isSeconds);
    return time == resources.end() ? bonusesFor(movesLeft())
                                   : RuxaPreWinGenerator::bonusesFor((*time)->amount());
}

int RuxaPreWinExploder::totalMultiplier() const {
    int largest = 1;
    for (auto& [name, value] : multipliers_) largest = std::max(largest, value);
    return largest;
}

int RuxaPreWinExploder::baseReward() const {
    auto episode = session_->currentLvl()->episode();
    bool isChest = episode && episode->season() && episode->season()->id == chestSeason;
    return isChest ? baseLevelReward * 2 : baseLevelReward;
}

int RuxaPreWinExploder::movesLeft() const {
    auto& resources = session_->currentInGameResources();
    auto fewest = std::ranges::min_element(resources, {}, &InGameResource::getWinStepCount);
    return fewest != resources.end() && (*fewest)->isMoves() ? (*fewest)->getWinStepCount() : 0;
}

int RuxaPreWinExploder::totalReward() {
    if (reward_) return reward_;
    reward_ = baseReward();
    if (!isPreWinEnabled(*session_->currentLvl())) return reward_;
    for (auto& position : session_->grid()->currentSector().allCellPositionList())
        reward_ += coins(*position);
    auto [bombs, fireworks] = bonusesForRest();
    auto& models = session_->grid()->blockBank();
    reward_ +=
        bombs * coins(*models.getModelByView(bomb)) + fireworks * coins(*models.getModelByView(firework));
    return reward_ *= totalMultiplier();
}

bool RuxaPreWinExploder::startPreWinStep() {
    if (!isPreWinEnabled(*session_->currentLvl())) return false;
    if (!std::exchange(isStarted_, true)) {
        totalReward();
        started.raise();
        if (explodeJelly()) return true;
    }
    if (auto positions = bonusPositions(); !positions.empty() && passes_++ < maxPasses) {
        startSteplet(explode(positions));
        return true;
    }
    auto [bombs, fireworks] = bonusesForRest();
    if (!movesBecomeBonuses || !(bombs + fireworks) || std::exchange(isPlaced_, true)) return false;
    startSteplet(place(bombs, fireworks));
    return true;
}

bool RuxaPreWinExploder::explodeJelly() {
    bool isFound = false;
    for (auto& position : session_->grid()->currentSector().allCellPositionList())
        if (position->containsBlock(jelly)) {
            position->block()->destroySelf();
            isFound = true;
        }
    if (isFound) session_->confirmActivityFor(0.5);
    return isFound;
}

// From left to right. Also those that something covers: each pass takes a layer away.
CellPositions RuxaPreWinExploder::bonusPositions() const {
    std::map<std::tuple<int, float, float>, Ref<CellPosition>> found; // by the order, then by the place
    for (auto& position : session_->grid()->currentSector().allCellPositionList())
        for (auto& block : position->blockStack()) {
            auto& model = *block->blockModel;
            if (!block.as<MagicCandyBlock>() && !coins(model)) continue;
            Vec3 place = position->node()->position();
            int rank = model.rank ? model.rank : std::numeric_limits<int>::max(); // others come last
            found.try_emplace({rank, place.x, place.y}, position);
        }
    CellPositions positions;
    for (auto& [order, position] : found) positions.push_back(position);
    return positions;
}

Steplet RuxaPreWinExploder::explode(CellPositions positions) {
    Action<Ref<Block>, bool> pay{this, &RuxaPreWinExploder::pay};
    for (auto& position : positions)
        for (auto& block : position->blockStack()) {
            block->destroyEventHandler.remove(pay);
            block->destroyEventHandler.add(pay);
        }
    for (auto& position : positions) {
        if (session_->currentGameResult() == GameResult::win) co_return; // the player has seen enough
        if (!position->block() || position->isLock()) continue;          // another one took it along
        session_->confirmActivityFor(delta + 0.1);
        session_->damagingManager()->damageCellPositions({position}, DamageType::AutoComplete);
        co_yield Seconds{delta};
    }
    session_->confirmActivityFor(0.1);
}

void RuxaPreWinExploder::pay(const Ref<Block>& block, bool) {
    if (int earned = coins(*block->blockModel) * totalMultiplier())
        coinsEarned.raise(block->node()->position(), earned);
}

Steplet RuxaPreWinExploder::place(int bombs, int fireworks) {
    auto places = BonusPlacer::places(*session_->grid());
    places.resize(std::min(places.size(), size_t(bombs + fireworks)));
    for (auto& position : places) {
        if (session_->currentGameResult() == GameResult::win) co_return;
        session_->confirmActivityFor(generateDelta + 0.1);
        bool isBomb = --bombs >= 0;
        BonusPlacer::place(*position, isBomb ? bomb : firework);
        for (auto& resource : session_->currentInGameResources())
            resource->modifyAmount(resource->isSeconds() ? -RuxaPreWinGenerator::secondsPerBonus
                                   : isBomb              ? -movesPerBomb_
                                                         : -1);
        co_yield Seconds{generateDelta};
    }
    for (auto& resource : session_->currentInGameResources()) resource->modifyAmount(-resource->amount());
    session_->confirmActivityFor(0.3);
}

}
