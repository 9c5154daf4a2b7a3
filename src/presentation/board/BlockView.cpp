/*
 * Binds one block to its picture and turns what the block reports into motion, sound and light.
 * setModel takes the block and listens to it; the handlers then do the work until the block is
 * destroyed and block_ is let go. Squash, shake, bounce and nod share motion_ and set the whole
 * pose through place, so each cancels what ran before. While entry_ is set, change cuts off what
 * lies beyond the edge through which the block enters.
 */
#include "presentation/board/BlockView.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "level/board/InGameGrid.h"
#include "level/params/BlockTweenParams.h"
#include "presentation/board/BoardView.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(BlockView) {
    d.base<PoolableScriptlet>();
    d.call("destroySelf", &BlockView::giveBack);
    d.call("fly", &BlockView::fly);
}

void BlockView::setModel(Ref<Block> block) {
    block_ = block;
    block->view = this;
    // The view may have served another block before, so these start anew.
    entry_ = nullptr;
    useExplosionsOnDeath = useAnimationOnDeath = true;
    isGathering = false;
    show(block->blockModel->view, block->lifeCount);

    // The handlers are virtual, so a view of a special block that overrides one gets the event
    // without binding it again.
    block->destroyEventHandler.add({this, &BlockView::onDestroyEvent});
    block->damageEventHandler.add({this, &BlockView::onDamageEvent});
    block->focusChangeEventHandler.add({this, &BlockView::onFocusChangeEvent});
    block->onTouchEventHandler.add({this, [this](const Ref<Block>&, bool isDown) {
                                        if (isDown) hear(&ElementSounds::soundOnTouchDown, "touch");
                                    }});
    block->onGeneratedEventHandler.add({this, &BlockView::onGeneratedEvent});
    block->onFallEventHandler.add({this, &BlockView::onFallEvent});
    block->onFellEventHandler.add({this, &BlockView::onFellEvent});
    block->onAlternativeDeathEventHandler.add({this, [this] { isAlternativeDeath = true; }});
    block->onNormalDeathEventHandler.add({this, [this] { isAlternativeDeath = false; }});
    block->showHintAction.add({this, &BlockView::showHint});
    block->hideHintAction.add({this, &BlockView::hideHint});
}

void BlockView::melt(double seconds) {
    auto light = showWhite(1);
    light->colour.a = 0;
    Tween::alpha(light->node(), 0.7f, seconds);
    Tween::scale(picture()->node(), 0.85f, seconds).ease(Ease::InQuad);
}

void BlockView::setOnTop(bool isOnTop) {
    // Counted from the look's own order and not from the present one, so repeated calls don't add
    // up.
    constexpr int above = 10;
    picture()->sortingOrder = look().order + (isOnTop ? above : 0);
}

void BlockView::onShuffleStarted() {
    if (look().trail.empty()) return;
    if (!trail_) trail_ = S::di<ElementViewFactory>()->getBlockTrail(look().trail);
    trail_->startEmitting(node());
}

void BlockView::onShuffleEnded() {
    if (trail_) trail_->stopEmitting();
}

void BlockView::bump(IntVector2 way) {
    // The sine goes from 0 to 1 and back, so the picture ends at rest. Half way through a swap
    // along x it is 0.92 wide and 1.08 high.
    auto squash = [this, way](float share) {
        float flat = 0.08f * std::sin(pi * share);
        place({}, way.x ? Vec2(1 - flat, 1 + flat) : Vec2(1 + flat, 1 - flat));
    };
    motion_.cancel();
    motion_ = Tween::value(node(), 0, 1, 0.14, {this, squash});
}

// It leans after the finger and shakes its head; what holds it rattles and lights up.
void BlockView::refuse(IntVector2 way) {
    float cell = InGameGrid::live()->cellWidth;
    Vec2 lean = Vec2(float(way.x), float(way.y)) * (0.08f * cell);
    auto rattle = [this, cell](float share) {
        float swing = 0.06f * cell * (1 - share);
        place({swing * std::sin(share * 12 * pi), swing * std::sin(share * 16 * pi)}, {1, 1});
    };
    auto shake = [this, lean](float share) {
        // Up to 0.3 it leans out evenly, then swings to and fro ever less: the factor is 1 at 0.3,
        // -0.75 at 0.475, 0.5 at 0.65 and 0 at the end.
        float swing =
            share < 0.3f ? share / 0.3f : (1 - share) / 0.7f * std::cos((share - 0.3f) / 0.7f * 4 * pi);
        place(lean * swing, {1, 1});
    };
    motion_.cancel();
    // A block with another inside rattles whatever the way is; the shake is scaled by it, so a
    // zero way leaves the picture in place. The block must still be alive here.
    motion_ = block_->decoratedBlock() ? Tween::value(node(), 0, 1, 0.3, {this, rattle})
                                       : Tween::value(node(), 0, 1, 0.35, {this, shake});
    if (block_->decorator()) return; // which holds it
    Tween::alpha(showWhite(1)->node(), 0, 0.16).from(0.4f).ease(Ease::InQuad);
}

void BlockView::onDestroyEvent(const Ref<Block>& block, bool isSilent) {
    block_ = nullptr;
    entry_ = nullptr;
    if (hint_) dropHint(); // whoever shows it knows only living blocks
    if (isSilent) return die(false);
    hear(&ElementSounds::soundOnDestroy, look().sound);
    if (isAlternativeDeath) {
        auto grid = InGameGrid::live();
        // A block that dies this way counts as flying until the view's node is destroyed. The
        // lambda captures the model, since block_ is empty by then.
        grid->addFlyingBlock(*block->blockModel);
        onSceneNodeDestroyed.add(
            {grid.get(), [grid, model = block->blockModel] { grid->removeFlyingBlock(*model); }});
    }
    if (useExplosionsOnDeath) S::di<BoardView>()->burst(look(), node()->position());
    if (isGathering && !isAlternativeDeath) return die(false);
    die(isAlternativeDeath || useAnimationOnDeath);
    // Only the alternative death gets here with isGathering set; the other has returned above.
    if (isGathering) springAside(block->cellPosition->node()->position());
}

// What is collected leaves the light of the new bonus on the side from which it came, so that both are seen.
void BlockView::springAside(Vec3 home) {
    constexpr double seconds = 0.14;
    float nearest = 0.75f * InGameGrid::live()->cellWidth;
    Vec3 light = node()->position(), way = home - light;
    float far = way.length();
    // At least 0.4 of the way home and at least 0.75 of a cell: from 1 cell away it goes 0.75,
    // from 3 cells 1.2. Where it is almost home already there is no direction to take, and it goes
    // straight up.
    Vec3 aside = far < 0.1f * nearest ? Vec3(0, nearest, 0) : way * std::max(0.4f, nearest / far);
    Tween::move(node(), light + aside, seconds).ease(Ease::OutQuad);
}

void BlockView::onDamageEvent(const Ref<Block>& block) {
    showLives(block->lifeCount);
    play("damage");
    if (look().thrown) S::di<BoardView>()->throwOff(look().thrown, node()->position());
    hear(&ElementSounds::soundOnDamage, look().sound);
    if (block->lifeCount > 0) hear(&ElementSounds::soundOnIdle);
}

void BlockView::onFocusChangeEvent(const Ref<Block>& block, bool isInFocus) {
    S::di<BoardView>()->showFocus(isInFocus ? block : nullptr);
    if (!animator_) return;
    // A hit focuses for a moment only, and has its own motion.
    isInFocus ? animator_->setTrigger("click") : animator_->resetTrigger("click");
}

void BlockView::onGeneratedEvent(const Ref<Block>& block) {
    if (block->isCollapsing()) return; // what a generator drops comes with a fall
    play("generated");
    bool isGift = block->blockModel->isBasicColored() || block->blockModel->isSecondLevelItem();
    if (isGift) {
        LevelSounds::playGift();
        S::di<BoardView>()->greet(*block);
    } else {
        hear(&ElementSounds::soundOnStart, look().sound);
    }
}

void BlockView::onFallEvent(const Ref<Block>& block) {
    auto position = block->cellPosition;
    auto grid = InGameGrid::live();
    IntVector2 way = gravityToFallDir[int(position->gravityDir)];
    fallWay_ = {float(way.x) * grid->cellWidth, float(way.y) * grid->cellHeight};
    Vec3 start = block->node()->localPosition();
    // A start about a cell or more away lies outside the slot; only if the slot has a generator is
    // the block a newcomer that has to be clipped.
    bool isOutside = start.xy().length() > 0.99f * fallWay_.length();
    if (isOutside && position->generator) entry_ = position;
}

void BlockView::change(DrawState& state) const {
    if (!entry_) return;
    constexpr float far = 100;
    Rect seen{-far, -far, 2 * far, 2 * far};
    // With a fall of (0, -1) the edge is 0.58 above the middle of the slot and the rectangle
    // reaches from -100 to 0.58: what is higher is cut off, the other sides stay open.
    Vec2 edge = fallWay_ * -0.58f; // the inner side of the frame
    if (edge.y > 0) seen.height = far + edge.y;
    if (edge.y < 0) seen.y = edge.y, seen.height = far - edge.y;
    if (edge.x > 0) seen.width = far + edge.x;
    if (edge.x < 0) seen.x = edge.x, seen.width = far - edge.x;
    state.clip =
        std::make_shared<DrawState::Clip>(DrawState::Clip{entry_->node()->world(), seen, state.clip});
}

void BlockView::onFellEvent(const Ref<Block>&) {
    entry_ = nullptr;
    hear(&ElementSounds::soundOnFall, "land");
    auto params = BlockTweenParams::instance();
    float seconds = params->onFellTimeFirstFall + params->onFellTimeUp + params->onFellTimeDown;
    motion_.cancel();
    motion_ = Tween::value(node(), 0, seconds, double(seconds), {this, &BlockView::bounce});
}

// Along its fall: flat on the ground, up again, at rest.
void BlockView::bounce(float seconds) {
    auto params = BlockTweenParams::instance();
    struct Pose {
        float way = 0;    // along the fall, in cells
        Vec2 scale{1, 1}; // across the fall and along it
    } from;
    const struct {
        float seconds;
        Pose to;
        const Curve &way, &scale;
    } phases[] = {
        {params->onFellTimeFirstFall,
         {params->onFellDeltaFirstFallPosition,
          {params->onFellDeltaFirstFallScaleX, params->onFellDeltaFirstFallScaleY}},
         params->onFellDeltaFirstFallPositionCurve,
         params->onFellDeltaFirstFallPositionCurve},
        {params->onFellTimeUp,
         {-params->onFellDeltaPosition, {params->onFellDeltaScaleX, params->onFellDeltaScaleY}},
         params->onFellPositionCurveUp,
         params->onFellScaleCurveUp},
        {params->onFellTimeDown, {}, params->onFellPositionCurveDown, params->onFellScaleCurveDown},
    };
    // Finds the phase by taking off the time of those before: with three of 0.1 s, 0.15 s is half
    // way through the second. The last takes whatever is left, so the end of the tween still sets
    // a pose.
    for (auto& phase : phases) {
        if (seconds < phase.seconds || &phase == std::end(phases) - 1) {
            float share = std::min(1.f, seconds / phase.seconds);
            // Scales are given across and along the fall, so they change places when it goes
            // sideways.
            Vec2 scale = lerp(from.scale, phase.to.scale, phase.scale(share));
            return place(fallWay_ * lerp(from.way, phase.to.way, phase.way(share)),
                         fallWay_.x == 0 ? scale : Vec2(scale.y, scale.x));
        }
        seconds -= phase.seconds;
        from = phase.to;
    }
}

// Where it could be matched there is light. A block of the swap nods towards its new place, the others breathe with it.
void BlockView::showHint(const Ref<Block>& block, bool isMatch3, IntVector2 direction) {
    if (auto& inner = block->decoratedBlock()) inner->showHint(isMatch3, direction);
    if (!hint_) {
        hint_ = SceneNode::create("Hint", node())->add<SpriteRenderer>();
        hint_->sprite = Assets::load<Sprite>("board/hint");
        hint_->sortingLayer = "blocks";
        hint_->sortingOrder = -1;
    }
    hintWay_ = Vec2(float(direction.x), float(direction.y)) * InGameGrid::live()->cellWidth;
    motion_.cancel();
    motion_ = Tween::value(node(), 0, 1, 1.3, {this, &BlockView::nod}).repeat(0);
}

void BlockView::nod(float share) {
    // Two nods, deepest at 0.15 and 0.45, then a rest from 0.6 on. At the deepest the picture is
    // 0.16 of a cell along its way and 1.08 in size. The light is dark at both ends, so a new
    // round joins without a jump.
    float depth = share < 0.6f ? std::pow(std::sin(pi * share / 0.6f * 2), 2.f) : 0;
    place(hintWay_ * (0.16f * depth), Vec2(1, 1) * (1 + 0.08f * depth));
    hint_->colour.a = std::sin(pi * share);
}

void BlockView::hideHint(const Ref<Block>& block) {
    if (auto& inner = block->decoratedBlock()) inner->hideHint();
    dropHint();
}

// hideHint may come here without a light; the running motion is stopped then too and the picture
// put at rest. nod writes to hint_, so it must not outlive the light.
void BlockView::dropHint() {
    if (hint_) destroy(hint_->node());
    hint_ = nullptr;
    motion_.cancel();
    place({}, {1, 1});
}

}
