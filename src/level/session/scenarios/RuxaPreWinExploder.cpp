#include "level/session/scenarios/RuxaPreWinExploder.h"

#include "core/registry/SceneComponentProvider.h"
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

constexpr int maxPasses = 12, movesPerBomb = 3;
constexpr const char *bomb = "bigBombBlockView", *firework = "fireworkBlockView";

const std::map<std::string, int, std::less<>> coinsOf{
    {firework, 1}, {bomb, 2}, {"multicolorBlock", 3}, {"tntBombBlockView", 4}, {"bigTntBombBlockView", 5}};

int coins(const CellPosition& position) {
    auto found = position.block() ? coinsOf.find(position.block()->blockModel->View) : coinsOf.end();
    return found == coinsOf.end() ? 0 : found->second;
}

}

DESCRIBE(RuxaPreWinExploder) {
    d.base<Scriptlet>();
    d.field("delta", &RuxaPreWinExploder::delta);
    d.field("generateDelta", &RuxaPreWinExploder::generateDelta);
}

bool RuxaPreWinExploder::IsPreWinEnabled(const LvlModel& lvl) {
    auto season = lvl.Episode() ? lvl.Episode()->Season() : nullptr;
    return season && ((season->IsMain && lvl.calcLvlNumber() >= 3) || season->Id == ChestSeason);
}

int RuxaPreWinExploder::BombsFor(int moves) {
    static constexpr int bombs[] = {0, 0, 0, 0, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 4,  4,  4,  4,  5,  5, 5,
                                    6, 6, 6, 6, 7, 7, 7, 8, 8, 8, 8, 9, 9, 9, 10, 10, 10, 10, 11, 11};
    return bombs[std::clamp(moves, 0, int(std::size(bombs)) - 1)];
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
    int bombs = BombsFor(moves);
    reward_ += bombs * coinsOf.at(bomb) + (moves - bombs * movesPerBomb) * coinsOf.at(firework);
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
            int bombs = BombsFor(moves);
            startSteplet(place(bombs, moves - bombs * movesPerBomb));
            return true;
        }
    return false;
}

// The small ones first, from left to right, so that the show grows.
Steplet RuxaPreWinExploder::explode(CellPositions positions) {
    std::ranges::stable_sort(positions, {}, [](auto& position) {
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
            resource->ModifyAmount(i < bombs ? -movesPerBomb : -1);
        co_yield Seconds{generateDelta};
    }
    for (auto& resource : session_->CurrentInGameResources()) resource->ModifyAmount(-resource->Amount());
    session_->ConfirmActivityFor(0.3);
}

}
