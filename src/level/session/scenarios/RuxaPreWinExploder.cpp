/*
 * Plays the show in steps, one for each call of startPreWinStep: burst the blocks marked
 * burstsAtWin, throw bonuses for what is left, then blast the board in passes until nothing is
 * found or a limit is reached. Blocks are watched from the start, and pay adds their coins to
 * earned_ as they are destroyed; send adds those of moves without a place. promised_ is fixed
 * before the first move is spent, and totalReward gives the larger of the two sums. The steplets
 * check for a win after their waits, so a skipped show stops by itself.
 */
#include "level/session/scenarios/RuxaPreWinExploder.h"

#include "core/log/DebugModel.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "engine/scene/Time.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "level/blocks/bonus/MagicCandyBlock.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/DamagingManager.h"
#include "level/board/InGameGrid.h"
#include "level/collapse/CollapseSolver.h"
#include "level/goals/InGameResource.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/SeasonModel.h"

namespace game {

namespace {

// Falling blocks can bring new bonuses after each pass. Where moves don't become bonuses, the show
// has no end time, and this is what bounds it.
constexpr int maxPasses = 12;
constexpr double longestSending = 2,
                 settling = 1;        // seconds; the second for what falls after the last blast
constexpr int firework = 1, bomb = 2; // that moves become: the two weakest bonuses

// Null means a level that counts moves; the callers choose between time and moves by that. The
// session keeps ownership.
InGameResource* secondsOf(const AbstractInGameCycleController& session) {
    auto& all = session.currentInGameResources();
    auto time = std::ranges::find_if(all, &InGameResource::isSeconds);
    return time == all.end() ? nullptr : time->get();
}

}

DESCRIBE(RuxaPreWinExploder) {
    d.base<Scriptlet>();
    d.field("delta", &RuxaPreWinExploder::delta);
    d.field("generateDelta", &RuxaPreWinExploder::generateDelta);
    d.field("prewinEnabledFrom", &RuxaPreWinExploder::prewinEnabledFrom);
}

void RuxaPreWinExploder::init(Ref<AbstractInGameCycleController> session) {
    session_ = std::move(session);
    addMultiplier("level", session_->currentLvl()->inGame()->goldMultiplier);
    // explodeJelly looks at the current sector only, so it has to run before the grid leaves it.
    session_->grid()->gridSectorIsGoingToChange.add({this, &RuxaPreWinExploder::explodeJelly});
    auto all = D::i<GameParameters>();
    if (!all) return;
    auto parameters = all->data()["wonLevelReward"];
    // At least 1, because send() takes the whole part of it off the moves for each bomb; with 0 a
    // bomb would cost nothing.
    bombsMultiplier_ = std::max(1.f, parameters.getFloat("bombsMult", bombsMultiplier_));
    moveCoins_ = std::max(0, parameters.getInt("moveCoins", moveCoins_));
    // An empty list leaves the default table in place: bonusesFor needs at least one entry to
    // clamp to.
    if (auto bombs = parameters["bombNum"]; bombs.count() > 0) {
        bombsForMoves_.clear();
        for (int i = 0; i < bombs.count(); ++i) bombsForMoves_.push_back(std::max(0, bombs[i].asInt()));
    }
    if (parameters.hasKey("blockViewiewToCoins")) {
        auto views = parameters["blockViewiewToCoins"];
        coins_.emplace();
        for (auto& view : views.getKeys()) (*coins_)[view] = views.getInt(view);
    }
}

// Once the parameter gives a table, it replaces the models' own coins altogether, and a view it
// doesn't list pays 0.
int RuxaPreWinExploder::coins(const BlockModel& model) const {
    if (!coins_) return model.coins;
    auto found = coins_->find(model.view);
    return found == coins_->end() ? 0 : found->second;
}

int RuxaPreWinExploder::coins(const CellPosition& position) const {
    return position.block() ? coins(*position.block()->blockModel) : 0;
}

bool RuxaPreWinExploder::isPreWinEnabled(const LvlModel& lvl) const {
    auto season = lvl.episode() ? lvl.episode()->season() : nullptr;
    return season &&
           ((season->isMain() && lvl.calcLvlNumber() + 1 >= prewinEnabledFrom) || season->id == chestSeason);
}

bool RuxaPreWinExploder::isEnabled() const {
    return isEnabled_ && !DebugModel::disableInGameAutoComplete && isPreWinEnabled(*session_->currentLvl());
}

// Moves that don't make a whole bomb become fireworks.
RuxaPreWinExploder::Bonuses RuxaPreWinExploder::bonusesFor(int moves) const {
    // With the default table and multiplier, 7 moves give 2 bombs and 5 fireworks. Beyond the
    // table its last entry holds: 50 moves give 11 bombs and 39 fireworks.
    int bombs = bombsForMoves_[size_t(std::clamp(moves, 0, int(bombsForMoves_.size()) - 1))];
    return {bombs, std::max(0, int(float(moves) - float(bombs) * bombsMultiplier_))};
}

RuxaPreWinExploder::Bonuses RuxaPreWinExploder::bonusesForRest() const {
    auto* time = secondsOf(*session_);
    auto [bombs, fireworks] =
        time ? RuxaPreWinGenerator::bonusesFor(time->amount()) : bonusesFor(session_->calcPreWinSteps());
    // Bombs get their share of the limit first: 40 moves would be 11 bombs and 29 fireworks, and
    // become 11 and 4.
    bombs = std::min(bombs, mostBonuses_);
    return {bombs, std::min(fireworks, mostBonuses_ - bombs)};
}

// Seconds short of a whole bonus are dropped: 23 seconds count as 4.
int RuxaPreWinExploder::rest() const {
    auto* time = secondsOf(*session_);
    return time ? time->amount() / RuxaPreWinGenerator::secondsPerBonus : session_->calcPreWinSteps();
}

int RuxaPreWinExploder::totalMultiplier() const {
    // Multipliers don't add up or multiply each other: 2 and 3 give 3. Starting from 1 keeps the
    // coins whole when there are none.
    int largest = 1;
    for (auto& [name, value] : multipliers_) largest = std::max(largest, value);
    return largest;
}

int RuxaPreWinExploder::baseReward() const {
    auto episode = session_->currentLvl()->episode();
    bool isChest = episode && episode->season() && episode->season()->id == chestSeason;
    return isChest ? baseLevelReward * 2 : baseLevelReward;
}

int RuxaPreWinExploder::totalReward() {
    if (!isEnabled()) return baseReward();
    // Zero stands for not yet worked out. With a base of 55, blocks worth 20 and 5 moves at 3
    // coins it becomes 90, or 180 with a multiplier of 2.
    if (!promised_) {
        promised_ = baseReward();
        for (auto& position : session_->grid()->currentSector().allCellPositionList())
            promised_ += coins(*position);
        promised_ += rest() * moveCoins_;
        addMultiplier("promise", totalMultiplier()); // though an event ends meanwhile
        promised_ *= totalMultiplier();
    }
    // earned_ already includes the multiplier, so it is added outside the product.
    return std::max(promised_, baseReward() * totalMultiplier() + earned_);
}

// send() uses the model at once, so the block bank must hold one for each of the ranks it asks
// for.
std::shared_ptr<BlockModel> RuxaPreWinExploder::bonusOfRank(int rank) const {
    return session_->grid()->blockBank().getModelByPredicate([&](auto& model) { return model.rank == rank; });
}

// True means that something has been set going and the board must come to rest before the next
// call. The flags let the start and the throwing happen once; the blasts may repeat.
bool RuxaPreWinExploder::startPreWinStep() {
    if (!isEnabled()) return false;
    if (!std::exchange(isStarted_, true)) {
        start();
        if (explodeJelly()) return true;
    }
    if (movesBecomeBonuses && !std::exchange(isPlaced_, true) && rest() > 0) {
        startSteplet(send());
        return true;
    }
    auto positions = bonusPositions();
    // Leaves the settling time free at the end, which also keeps the time that explode() divides
    // up from being negative here.
    if (positions.empty() || passes_ == maxPasses || Time::now() > end_ - settling) return false;
    ++passes_;
    startSteplet(explode(positions));
    return true;
}

void RuxaPreWinExploder::start() {
    // Called for its side effect: the promise has to count the moves before send() uses them up.
    totalReward();
    end_ = movesBecomeBonuses ? Time::now() + longest : std::numeric_limits<double>::infinity();
    // Blocks already on the board are watched here, later ones through the factory's event, so
    // that both can pay.
    for (auto& position : session_->grid()->currentSector().allCellPositionList())
        for (auto& block : position->blockStack()) watch(block);
    S::di<BlockFactoryController>()->onCreateBlockEvent.add({this, &RuxaPreWinExploder::watch});
    started.raise();
}

bool RuxaPreWinExploder::explodeJelly() {
    bool isFound = false;
    for (auto& position : session_->grid()->currentSector().allCellPositionList())
        if (std::ranges::any_of(position->blockStack(),
                                [](auto& block) { return block->blockModel->burstsAtWin; })) {
            position->block()->destroySelf();
            isFound = true;
        }
    if (isFound) session_->confirmActivityFor(0.5);
    return isFound;
}

// The weakest first, equal ones from left to right. Also those that something covers: each pass takes a layer away.
CellPositions RuxaPreWinExploder::bonusPositions() const {
    // The key sorts by rank, then x, then y. Each cell enters once, with the first block of its
    // stack that qualifies, and so takes one hit in a pass.
    std::map<std::tuple<int, float, float>, Ref<CellPosition>> found; // by the order, then by the place
    for (auto& position : session_->grid()->currentSector().allCellPositionList())
        for (auto& block : position->blockStack()) {
            auto& model = *block->blockModel;
            if (!block.as<MagicCandyBlock>() && !coins(model)) continue;
            Vec3 place = position->node()->position();
            found.try_emplace({model.rank, place.x, place.y}, position);
            break;
        }
    CellPositions positions;
    for (auto& [order, position] : found) positions.push_back(position);
    return positions;
}

Steplet RuxaPreWinExploder::explode(CellPositions positions) {
    // Lives as long as the steplet, so falls stay paused across the waits and go on again
    // whichever way it ends.
    Lock falls = session_->collapseSolver()->pause(); // so that each goes off where the player has seen it
    double count = double(positions.size()), left = end_ - settling - Time::now();
    // The pauses shrink evenly, so their sum is about the count times their mean. 40 blasts would
    // need 40 * 0.185 = 7.4 seconds; with 3 left, haste is about 0.41. It never goes above 1, so
    // spare time doesn't slow the show.
    double haste = std::min(1., left / (count * (delta + lastDelta) / 2));
    for (double i = 0; auto& position : positions) {
        double pause = haste * std::lerp(delta, lastDelta, i++ / count);
        if (session_->currentGameResult() == GameResult::win) co_return; // the player has seen enough
        if (!position->block() || position->isLock()) continue;          // another one took it along
        session_->confirmActivityFor(pause + 0.1);
        session_->damagingManager()->damageCellPositions({position}, DamageType::AutoComplete);
        co_yield Seconds{pause};
    }
    session_->confirmActivityFor(0.1);
    if (passes_ == 1) lastBlast.raise();
}

void RuxaPreWinExploder::watch(const Ref<Block>& block) {
    if (coins(*block->blockModel)) block->destroyEventHandler.add({this, &RuxaPreWinExploder::pay});
}

void RuxaPreWinExploder::pay(const Ref<Block>& block, bool) {
    // After a win nothing is added here, as the promise already covers what the player skipped.
    if (session_->currentGameResult() != GameResult::preWin) return;
    // A thrown bonus pays the price of a move, as promised for it, and not the coins of its model.
    // Entries whose block is gone are passed over.
    bool isThrown = std::ranges::any_of(thrown_, [&](auto& one) { return one && one.get() == block.get(); });
    int coins = (isThrown ? moveCoins_ : this->coins(*block->blockModel)) * totalMultiplier();
    earned_ += coins;
    coinsEarned.raise(block->node()->position(), coins);
}

// The counter pays for each bonus as it leaves, the small ones first.
Steplet RuxaPreWinExploder::send() {
    auto [bombs, fireworks] = bonusesForRest();
    auto places = BonusPlacer::places(*session_->grid());
    places.resize(std::min(places.size(), size_t(bombs + fireworks)));
    int movesPerBomb = secondsOf(*session_) ? 1 : int(bombsMultiplier_);
    // Many moves go faster, to fit into longestSending: 40 moves leave every 0.05 seconds. rest()
    // is above 0 here, as startPreWinStep has checked.
    double pause = std::min(generateDelta, longestSending / rest());
    // Keeps its own count, because showRest changes what rest() returns.
    for (int left = rest(); left > 0;) {
        if (session_->currentGameResult() == GameResult::win) co_return;
        session_->confirmActivityFor(flight + pause + 0.1);
        bool isBomb = false;
        // No block will be destroyed for this move, so its coins are counted right here.
        if (places.empty()) {
            int coins = moveCoins_ * totalMultiplier();
            earned_ += coins;
            moveCashed.raise(coins);
        } else {
            // The last places belong to the bombs, so a full board costs fireworks first. With 3
            // places for 2 bombs and 5 fireworks, one firework and both bombs fly, and the other 4
            // moves are cashed.
            isBomb = int(places.size()) <= bombs;
            bonusSent.raise(places.back());
            startSteplet(land(places.back(), bonusOfRank(isBomb ? bomb : firework)->view));
            places.pop_back();
        }
        left -= isBomb ? movesPerBomb : 1;
        showRest(std::max(0, left));
        co_yield Seconds{pause};
    }
    // The last bonus is still on its way when the loop ends.
    session_->confirmActivityFor(flight + 0.1);
}

void RuxaPreWinExploder::showRest(int moves) {
    if (auto* time = secondsOf(*session_))
        time->modifyAmount(moves * RuxaPreWinGenerator::secondsPerBonus - time->amount());
    else
        session_->setWinStepCount(moves);
}

Steplet RuxaPreWinExploder::land(Ref<CellPosition> position, std::string bonus) {
    co_yield Seconds{flight};
    if (session_->currentGameResult() == GameResult::win) co_return;
    // Remembered so that pay() can tell it from bonuses that were there or came by themselves.
    thrown_.push_back(BonusPlacer::place(*position, bonus));
}

}
