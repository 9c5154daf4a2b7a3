/*
 * Plays a session through simulated touches, a small act per frame. onFrame deals with popups
 * first, then finishes a swap that has begun, then waits until the board rests, and only then
 * looks for a tool, a swap or a bonus to tap. Swaps come from the chooser if there is one,
 * otherwise from choose(), which ranks them by worth(). Patience runs from waitingSince_, which
 * init sets and each new step renews; isOver and complaint both measure by it and need the session
 * from init.
 */
#include "tools/runs/BotPlayer.h"

#include "app/GameSceneLoader.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Skeletal.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiRect.h"
#include "goods/products/IShopPopup.h"
#include "goods/products/InAppCurrencyProductController.h"
#include "goods/products/RealCurrencyProductController.h"
#include "level/blocks/bonus/BaseShuffleComboFactoryController.h"
#include "level/blocks/bonus/BombBlock.h"
#include "level/blocks/bonus/MulticolorBlock.h"
#include "level/blocks/obstacles/MovesChangeBlock.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/GridShuffleOperations.h"
#include "level/boosts/BoostSwapper.h"
#include "level/bots/BotFinishScenario.h"
#include "ui/popups/IPopupManager.h"
#include "ui/widgets/TrackingResourceView.h"

namespace game {

DESCRIBE(BotPlayer) { d.base<Scriptlet>(); }

// Installs a hook in the scene loader, through which a session gets a player and a
// BotFinishScenario. BotGame doesn't go this way; it adds the player itself.
void BotPlayer::playEachLevel() {
    GameSceneLoader::bot = [](const Ref<FMInGameCycleController>& session) {
        session->node()->add<BotPlayer>()->init(session);
        session->node()->add<BotFinishScenario>();
    };
}

void BotPlayer::init(Ref<FMInGameCycleController> session) {
    session_ = std::move(session);
    waitingSince_ = Time::now();
}

// preWin isn't among the ends, so the game runs on to win, the only result that BotGame counts as
// won. A board on which no new step comes ends by patience.
bool BotPlayer::isOver() const {
    GameResult result = session_->currentGameResult();
    return result == GameResult::win || result == GameResult::preLoss || result == GameResult::loss ||
           Time::now() - waitingSince_ > patience;
}

// Goes from the plainest sign to the subtlest: a stalled board, a place still locked, a block
// still collapsing, and last a difference between the factory's count and the blocks on the
// stacks. 83 busy blocks against 81 on the board give "2 blocks are lost". An empty text means
// that nothing was found.
std::string BotPlayer::complaint() const {
    if (Time::now() - waitingSince_ > patience) return "the board stands still";
    int onBoard = 0;
    for (auto& position : session_->grid()->globalCellPositionList()) {
        std::string place = IntVector2(*position).toString();
        if (position->isLock()) return place + " stays locked";
        for (auto& block : position->blockStack()) {
            ++onBoard;
            if (block->isCollapsing()) return place + " falls for ever";
        }
    }
    int living = S::di<BlockFactoryController>()->busy();
    return living == onBoard ? "" : std::to_string(living - onBoard) + " blocks are lost";
}

// True while a popup is there.
bool BotPlayer::answerPopup() {
    auto popups = D::i<IPopupManager>();
    if (!popups || !popups->isPopupOpenedOrOpening()) return false;
    auto popup = popups->activePopup();
    // No press yet, but still true, so that onFrame leaves the board alone under the popup. The
    // gap between presses is measured in real time, unlike the waits on the board.
    if (!popup || Time::real() - lastPress_ < thinkingTime) return true;
    auto button = wayOn(*popup);
    if (!button) return true;
    lastPress_ = Time::real();
    Input::simulate().tap(button);
    return true;
}

// What the player is too poor for, and all that is seen of the gold.
static bool leadsToShop(const SceneNode& button) {
    auto seller = button.get<InAppCurrencyProductController>();
    bool isTooPoor = seller && seller->product() && !Claims::canPay(*seller->product());
    return isTooPoor || button.get<TrackingResourceView>();
}

// A popup that sells for real money is closed if it has a usable close button. Otherwise the
// largest usable button by area is taken as the way on: 300 by 80 beats 150 by 150, as 24000 is
// more than 22500. On equal areas the first one stays; with none left the result is null and
// nothing is pressed.
Ref<SceneNode> BotPlayer::wayOn(const Popup& popup) {
    bool wantsMoney = dynamic_cast<const IUniversalShopPopup*>(&popup) ||
                      popup.node()->inChildren<RealCurrencyProductController>();
    if (auto close = wantsMoney ? closeButton(popup) : nullptr) return close;
    Ref<SceneNode> largest;
    auto area = [](const Ref<SceneNode>& node) {
        Vec2 size = node->get<UiRect>()->size();
        return size.x * size.y;
    };
    for (auto& button : popup.node()->allInChildren<Button>()) {
        if (!button->isUsable() || button->node()->get<Skeletal>()) continue; // people only hop
        if (button->node()->inChildren<Toggle>()) continue; // a line that switches something
        if (leadsToShop(*button->node())) continue;
        if (!largest || area(button->node()) > area(largest)) largest = button->node();
    }
    return largest;
}

Ref<SceneNode> BotPlayer::closeButton(const Popup& popup) {
    for (auto& button : popup.node()->allInChildren<Button>())
        if (button->isUsable() && button->node()->name == "CloseButton") return button->node();
    return nullptr;
}

void BotPlayer::onFrame() {
    if (!session_ || answerPopup() || isOver()) return;
    auto& hand = Input::simulate();
    // A swap is spread over three frames: the press sets step_ to 1, the next frame drags and
    // makes it 2, the third releases and (2 + 1) % 3 is 0 again. Until then nothing new is chosen.
    if (step_ == 1) hand.drag(to_);
    if (step_ == 2) hand.release();
    if (step_) {
        step_ = (step_ + 1) % 3;
        return;
    }
    if (!session_->isUserInterventionAwaiting() || session_->isSomethingHappening() ||
        session_->canSomethingHappen()) {
        // Pushed forward for as long as the board is busy, so thinkingTime on a timed level counts
        // from the moment it came to rest.
        restingSince_ = Time::now();
        return;
    }
    // Against the clock a person's thinking costs time, too.
    if (session_->currentLvl()->inGame()->isTimed() && Time::now() - restingSince_ < thinkingTime) return;
    if (useTool()) return;
    auto swap = chooser ? chooser->computeShuffle() : choose();
    if (!swap && chooser && !session_->availableShuffles().empty()) return; // it still thinks
    auto bonuses = session_->fireableBonuses();                             // two taps on one
    if (!swap && bonuses.empty()) return;
    // Patience is renewed only when the step number has changed. Touches that bring no new step
    // let it run out, and isOver then ends the game.
    if (int move = session_->currentStep(); move != lastMove_) {
        lastMove_ = move;
        waitingSince_ = Time::now();
    }
    // Without a swap both ends are the same bonus, so the drag goes nowhere and press, drag and
    // release amount to a tap.
    auto source = swap ? swap->sourceCellPosition : bonuses[0],
         target = swap ? swap->targetCellPosition : source;
    Vec3 from = Camera::main()->worldToScreen(source->node()->position());
    Vec3 to = Camera::main()->worldToScreen(target->node()->position());
    from_ = {from.x, from.y};
    to_ = {to.x, to.y};
    hand.press(from_);
    step_ = 1;
}

// Where it serves the goals most, once few moves are left. The glove makes the best swap, which then costs no move, and
// before that any which brings a strong bonus.
bool BotPlayer::useTool() {
    constexpr int fewMoves = 4, fewSeconds = 15;
    if (!tool_ || uses_ <= 0) return false;
    // Expects at least one resource; the first decides how late it is.
    auto& left = *session_->currentInGameResources().at(0);
    bool isLate = left.amount() <= (left.isMoves() ? fewMoves : fewSeconds);
    bool isGlove = bool(tool_.as<BoostSwapper>()); // bonuses that it swaps don't join
    auto swap = !isGlove ? std::nullopt : isLate ? choose(true) : largeMatch();
    // Early in the level only the glove with a large match gets past this line. Other tools wait
    // until 4 moves or 15 seconds are left, both limits included.
    if (!isLate && !swap) return false;
    auto place = swap ? swap->sourceCellPosition : isGlove ? nullptr : tool_->bestPlace(true);
    if (!place) return false;
    --uses_;
    tool_->activate();
    // The glove is given its two places as touches, one after the other; any other tool gets a
    // single place.
    if (swap)
        for (auto& one : {swap->sourceCellPosition, swap->targetCellPosition}) one->onTouchEnter();
    else
        tool_->onTouchUp(*place);
    return true;
}

std::optional<ShuffleDescription> BotPlayer::largeMatch() const {
    constexpr size_t large = 5; // blocks
    auto& swaps = session_->availableShuffles();
    // The first swap that is large enough is taken, without comparing it with the rest.
    auto found = std::ranges::find_if(
        swaps, [](auto& swap) { return !swap.isCombo && swap.shuffleChain.size() >= large; });
    return found == swaps.end() ? std::nullopt : std::optional(*found);
}

std::optional<ShuffleDescription> BotPlayer::choose(bool onlyMatches) const {
    auto& swaps = session_->availableShuffles();
    // With a randomChance of 0 no number is drawn here, so the shared generator's sequence stays
    // untouched by this check.
    if (randomChance > 0 && !swaps.empty() && Random::shared().value() < randomChance)
        return swaps[size_t(Random::shared().range(0, int(swaps.size())))];
    const ShuffleDescription* best = nullptr;
    float most = -1;
    for (auto& swap : swaps) {
        if (onlyMatches && (swap.isCombo || swap.shuffleChain.empty())) continue;
        if (!GridShuffleOperations::isShuffleAvailable(*swap.sourceCellPosition, *swap.targetCellPosition))
            continue;
        float value = worth(swap);
        // The random part is below the weight of a real hit, so it settles only close calls: 6.2 +
        // 0.9 beats 7 + 0.05, but 4 doesn't overtake 6.
        if (!onlyMatches)
            value += Random::shared().value(); // no perfect player, but careful with what was paid for
        if (value > most) most = value, best = &swap;
    }
    return best ? std::optional(*best) : std::nullopt;
}

namespace {

// That most of them share: the block that the swap brings is still elsewhere.
int colourOf(const CellPositions& chain) {
    // Each block's linkBit is counted against the whole chain, itself included. With 2, 4, 4 and 4
    // the first counts 1 and the others 3, so the colour is 4. On a tie the earlier one stays, and
    // a chain without blocks gives 0.
    int colour = 0;
    long most = 0;
    for (auto& one : chain) {
        if (!one->block()) continue;
        int linkBit = one->block()->linkBit();
        long like = std::ranges::count_if(
            chain, [&](auto& other) { return other->block() && (other->block()->linkBit() & linkBit); });
        if (like > most) most = like, colour = linkBit;
    }
    return colour;
}

}

// What bursts with it. A rainbow ball takes a whole colour along.
CellPositions BotPlayer::chainOf(const ShuffleDescription& swap) {
    // The ball may be on either side, so both orders are tried. Both places are expected to hold a
    // block.
    for (auto& [ball, other] : {std::pair(swap.sourceCellPosition, swap.targetCellPosition),
                                {swap.targetCellPosition, swap.sourceCellPosition}}) {
        if (!ball->block().as<MulticolorBlock>()) continue;
        int colour = other->block()->linkBit();
        // A partner with linkBit 0 names no colour, so the combo controller is asked for one.
        if (!colour) return BaseShuffleComboFactoryController::plainColour(true);
        auto chain = InGameGrid::live()->currentSector().allCellPositionList();
        std::erase_if(chain, [&](auto& one) { return !one->block() || one->block()->linkBit() != colour; });
        return chain;
    }
    return swap.shuffleChain;
}

// What the swap does for the goals that are still open: what it hits counts most, then what comes near.
float BotPlayer::worth(const ShuffleDescription& swap) const {
    std::vector<CellPosition*> targets; // where something stands that has to go
    CellPositions chain = chainOf(swap);
    // A plain match of 3 adds nothing by its size, while 4 blocks add 4 and 5 add 5.
    float value = chain.size() > 3 ? float(chain.size()) : 0;
    for (auto& goal : session_->currentWinConditions()) {
        // A goal that is already met brings neither targets nor points for its blocks.
        if (goal->checkOnWin()) continue;
        for (auto& position : goal->servingPositions()) targets.push_back(position.get());
        for (auto& position : chain)
            if (!goal->isCell() && position->block() && position->block()->blockModel->isBasicColored() &&
                goal->isMatchedTarget(position->block()->blockModel->view))
                value += 2;
    }
    constexpr float worthOfMove = 4;
    // Goes through whole stacks, not just the top blocks: a movesChange of 3 adds 12.
    for (auto& position : chain)
        for (auto& block : position->blockStack())
            if (auto hourglass = block.as<MovesChangeBlock>())
                value += worthOfMove * float(hourglass->movesChange());
    auto distance = [](const CellPosition& a, const CellPosition& b) {
        IntVector2 way = IntVector2(a) - IntVector2(b);
        return std::abs(way.x) + std::abs(way.y);
    };
    int colour = colourOf(chain);
    int nearest = 99;
    for (auto* target : targets) {
        int near = 99;
        for (auto& position : chain) near = std::min(near, distance(*position, *target));
        // A target that the chain covers counts 4. One step beside the chain it counts only if its
        // block takes damage from a neighbouring match of this colour.
        bool feelsNeighbour =
            target->block() && target->block()->isDamageOnNearBurst(DamageType::Match3, colour);
        if (near <= (feelsNeighbour ? 1 : 0)) value += 4;
        nearest = std::min(nearest, near);
        for (auto& position : {swap.sourceCellPosition, swap.targetCellPosition}) {
            // A swapped block with a blast radius adds 4 for each target in reach. Distance is
            // counted in steps along rows and columns, so a target 2 across and 1 up is 3 away and
            // a radius of 2 misses it.
            int radius = position->block()->blockModel->blastRadius;
            if (radius && distance(*position, *target) <= radius) value += 4;
        }
    }
    // Nearness adds at most 3, less than the 4 for a hit: 3 at distance 0, 1 at distance 2, and
    // 0.03 when an empty chain leaves nearest at 99.
    return targets.empty() ? value : value + 3.f / float(1 + nearest);
}

}
