#include "level/session/scenarios/RuxaPreWinExploder.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "engine/base/Random.h"
#include "level/blocks/base/DamagingManager.h"
#include "level/blocks/generation/BlockSetter.h"
#include "level/session/InGameResource.h"
#include "level/session/build/BlockFactoryController.h"
#include "level/session/grid/InGameGrid.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/SeasonModel.h"

namespace game {

namespace {

constexpr int maxPasses = 12;
constexpr const char *bomb = "bigBombBlockView", *firework = "fireworkBlockView";

}

DESCRIBE(RuxaPreWinExploder) {
    d.base<Scriptlet>();
    d.field("delta", &RuxaPreWinExploder::delta);
    d.field("generateDelta", &RuxaPreWinExploder::generateDelta);
}

void RuxaPreWinExploder::Init(Ref<AbstractInGameCycleController> session) {
    session_ = std::move(session);
    auto all = D::I<GameParameters>();
    if (!all) return;
    auto parameters = all->Data()["wonLevelReward"];
    movesPerBomb_ = std::max(1, int(parameters.GetFloat("bombsMult", float(movesPerBomb_))));
    if (auto bombs = parameters["bombNum"]; bombs.Count() > 0) {
        bombsForMoves_.clear();
        for (int i = 0; i < bombs.Count(); ++i) bombsForMoves_.push_back(std::max(0, bombs[i].AsInt()));
    }
    if (auto views = parameters["blockViewiewToCoins"]; views.Count() > 0) {
        coins_.clear();
        for (auto& view : views.GetKeys()) coins_[view] = views.GetInt(view);
    }
}

int RuxaPreWinExploder::coins(const std::string& view) const {
    auto found = coins_.find(view);
    return found == coins_.end() ? 0 : found->second;
}
int RuxaPreWinExploder::coins(const CellPosition& position) const {
    return position.block() ? coins(position.block()->blockModel->View) : 0;
}

bool RuxaPreWinExploder::IsPreWinEnabled(const LvlModel& lvl) {
    auto season = lvl.Episode() ? lvl.Episode()->Season() : nullptr;
    return season && ((season->IsMain && lvl.calcLvlNumber() >= 3) || season->Id == ChestSeason);
}

// Moves that don't make a whole bomb become fireworks.
RuxaPreWinExploder::Bonuses RuxaPreWinExploder::bonusesFor(int moves) const {
    int bombs = bombsForMoves_[size_t(std::clamp(moves, 0, int(bombsForMoves_.size()) - 1))];
    return {bombs, std::max(0, moves - bombs * movesPerBomb_)};
}

int RuxaPreWinExploder::multiplier() const {
    return std::max(1, session_->CurrentLvl()->InGame()->GoldMultiplier);
}

int RuxaPreWinExploder::TotalReward() {
    if (reward_) return reward_;
    auto episode = session_->CurrentLvl()->Episode();
    bool isChest = episode && episode->Season() && episode->Season()->Id == ChestSeason;
    reward_ = isChest ? BaseLevelReward * 2 : BaseLevelReward;
    if (!IsPreWinEnabled(*session_->CurrentLvl())) return reward_;
    for (auto& position : session_->Grid()->currentSector().allCellPositionList())
        reward_ += coins(*position);
    int moves = session_->CurrentInGameResources().empty() ? 0 : std::numeric_limits<int>::max();
    for (auto& resource : session_->CurrentInGameResources())
        moves = std::min(moves, resource->getWinStepCount());
    auto [bombs, fireworks] = bonusesFor(moves);
    reward_ += bombs * coins(bomb) + fireworks * coins(firework);
    return reward_ *= multiplier();
}

CellPositions RuxaPreWinExploder::bonusPositions() const {
    CellPositions found;
    for (auto& position : session_->Grid()->currentSector().allCellPositionList())
        if (coins(*position)) found.push_back(position);
    return found;
}

bool RuxaPreWinExploder::StartPreWinStep() {
    if (!IsPreWinEnabled(*session_->CurrentLvl())) return false;
    if (!std::exchange(isStarted_, true)) {
        TotalReward();
        Started.raise();
    }
    if (auto positions = bonusPositions(); !positions.empty() && passes_++ < maxPasses) {
        startSteplet(explode(positions));
        return true;
    }
    if (std::exchange(isPlaced_, true)) return false;
    for (auto& resource : session_->CurrentInGameResources())
        if (int moves = resource->getWinStepCount()) {
            auto [bombs, fireworks] = bonusesFor(moves);
            startSteplet(place(bombs, fireworks));
            return true;
        }
    return false;
}

// The small ones first, from left to right, so that the show grows.
Steplet RuxaPreWinExploder::explode(CellPositions positions) {
    std::ranges::stable_sort(positions, {}, [this](auto& position) {
        return std::pair(coins(*position), position->node()->position().x);
    });
    for (auto& position : positions) {
        int earned = coins(*position) * multiplier();
        if (!earned || position->IsLock()) continue; // another one took it along
        session_->ConfirmActivityFor(delta + 0.1);
        CoinsEarned.raise(position->node()->position(), earned);
        session_->DamagingManager_()->DamageCellPositions({position}, DamageType::AutoComplete);
        co_yield Seconds{delta};
    }
    session_->ConfirmActivityFor(0.1);
}

Steplet RuxaPreWinExploder::place(int bombs, int fireworks) {
    CellPositions plain;
    for (auto& position : session_->Grid()->currentSector().allCellPositionList())
        if (position->block() && !position->IsLock() && position->block()->blockModel->IsBasicColored())
            plain.push_back(position);
    Random::shared().shuffle(plain);
    auto factory = S::DI<BlockFactoryController>();
    for (int i = 0; i < bombs + fireworks && i < int(plain.size()); ++i) {
        auto& position = plain[size_t(i)];
        session_->ConfirmActivityFor(generateDelta + 0.1);
        auto model = session_->Grid()->BlockBank().GetModelByView(i < bombs ? bomb : firework);
        Ref<Block> bonus = factory->createBlock(model);
        BlockSetter{.removeOldBlocks = true, .silentDestroy = true}.setBlocks({bonus}, *position);
        bonus->OnGenerated();
        for (auto& resource : session_->CurrentInGameResources())
            resource->ModifyAmount(i < bombs ? -movesPerBomb_ : -1);
        co_yield Seconds{generateDelta};
    }
    for (auto& resource : session_->CurrentInGameResources()) resource->ModifyAmount(-resource->Amount());
    session_->ConfirmActivityFor(0.3);
}

}
