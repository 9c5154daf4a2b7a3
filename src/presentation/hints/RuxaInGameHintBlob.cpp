/*
 * Sets up a hint that waits for the player to act, and holds off what could interfere. init() adds
 * the level's picture and gathers in locks_ what must be undone later: cleared double taps, locked
 * boosts, a boost opened for the lesson. point() chooses the hand: a widget comes first, then a
 * swap, then a single place. A boost's activation, the skip button or a click away from the board
 * leads to hide(), which dismisses both hands. checkPossibleMove() is static, so a hint can be
 * tested before there is a blob for it.
 */
#include "presentation/hints/RuxaInGameHintBlob.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/settings/DeviceStatus.h"
#include "data/resources/BaseResourcesController.h"
#include "data/resources/ResourceUserData.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "level/boosts/BoostSwitcher.h"

namespace game {

DESCRIBE(RuxaInGameHintBlob::SpecialHint) {
    d.field("level", &SpecialHint::level);
    d.field("hintPortrait", &SpecialHint::hintPortrait);
    d.field("hintLandscape", &SpecialHint::hintLandscape);
}
DESCRIBE(RuxaInGameHintBlob) {
    d.base<InGameHintBlob>();
    d.field("specialHints", &RuxaInGameHintBlob::specialHints);
    d.field("specialHintsParent", &RuxaInGameHintBlob::specialHintsParent);
    d.field("finger", &RuxaInGameHintBlob::finger);
    d.field("swapFinger", &RuxaInGameHintBlob::swapFinger);
    d.call("OnSkipBtnClick", &RuxaInGameHintBlob::onSkipBtnClick);
    d.call("ClickOnHint", &RuxaInGameHintBlob::clickOnHint);
}

void RuxaInGameHintBlob::init(const InGameHintNewModel& hint, const Ref<FMInGameCycleController>& session,
                              std::vector<Ref<SceneNode>> widgets) {
    answer->node()->setActive(hint.isSkipable);
    // Comes before the steps below, as they read session() and hint().
    InGameHintBlob::init(hint, session, std::move(widgets));
    addSpecialHint();
    if (asksForSwap(hint)) lockDoubleTaps();
    auto boosts = S::di<BoostSwitcher>();
    if (!boosts) return;
    // Every boost but the hinted one is locked. If the hint names none of them, that means all.
    for (auto& boost : boosts->boosts())
        if (boost->skillModelName != hint.unlockedSkillName())
            locks_.push_back(boosts->lockSkill(boost->skillModelName));
    // The boost must exist at this point; checkPossibleMove() tests for just that.
    if (hint.hintType == InGameHintNewModel::BoosterHint) teach(*boosts->boostFor(hint.unlockedSkillName()));
}

void RuxaInGameHintBlob::addSpecialHint() {
    // The rows count from 1, so a calcLvlNumber() of 4 picks the row of level 5. The first such
    // row wins.
    auto found =
        std::ranges::find(specialHints, session()->currentLvl()->calcLvlNumber() + 1, &SpecialHint::level);
    if (found == specialHints.end()) return;
    bool isWide = D::i<DeviceStatus>()->aspectRationHigherThan(DeviceStatus::AspectRatioSupport::Aspect3by2);
    if (auto& picture = isWide ? found->hintLandscape : found->hintPortrait)
        instantiate(picture, specialHintsParent);
}

// Who is asked to swap a bonus doesn't fire it by accident.
void RuxaInGameHintBlob::lockDoubleTaps() {
    for (IntVector2 place : hint().visibleCellPos) {
        LifeRef<Block> block = session()->grid()->globalGetCellPositionForced(place)->block();
        // The exchange clears the flag and tells whether it was set, so only a block that had it
        // gets it back. The lock holds the block and not the place, as the swap will move it, and
        // passes over one that has gone.
        if (!block || !std::exchange(block->isDoubleTapDamaged, false)) continue;
        locks_.push_back(Lock({this, [block] {
                                   if (block) block->isDoubleTapDamaged = true;
                               }}));
    }
}

// Nothing else matches meanwhile.
void RuxaInGameHintBlob::onFrame() {
    // Asked for anew in each frame, so hide() has nothing to undo.
    if (!isHidden()) session()->delayAutoMatchesFrames(3);
}

// It is open meanwhile, and who has none gets one.
void RuxaInGameHintBlob::teach(const Boost& boost) {
    auto boosts = S::di<BoostSwitcher>();
    boosts->activateBoostEventHandler.add({this, &RuxaInGameHintBlob::onBoostActivate});
    auto resources = D::i<BaseResourcesController>();
    std::string name = boost.skillModelName;
    // A boost that is open already needs no override, and so no lock to remove one. The lock
    // outlives this call, hence the copies of the name and the controller reference.
    if (!boosts->isOpen(boost)) {
        resources->setSkillAvailabilityOverride(name, true);
        locks_.push_back(
            Lock({this, [resources, name] { resources->removeSkillAvailabilityOverride(name); }}));
    }
    auto owned = boost.skill() ? boost.skill()->resourceUserData() : nullptr;
    // Only a stock below 1 gets the addition: 0 becomes 1, while 3 stays 3. Unlike the override,
    // it has no lock that takes it back.
    if (owned && owned->value() < 1) resources->applyModifications(owned->createModificationByValue(1));
}

void RuxaInGameHintBlob::onBoostActivate(const Ref<Boost>& boost) {
    // The name needs no test, as init() has locked the other boosts. One that activates by itself
    // doesn't count as the player's answer.
    if (!boost->isAutoActivatedBoost) hide();
}

void RuxaInGameHintBlob::onSkipBtnClick() {
    // Set first, so that it already holds while hide() runs.
    isSkipTutorial = true;
    hide();
}

void RuxaInGameHintBlob::clickOnHint() {
    constexpr float nearby = 1; // in the world
    Vec2 finger = Camera::main()->screenToWorld({Input::pointer().x, Input::pointer().y, 0}).xy();
    bool isOnBoard = std::ranges::any_of(hint().unlockedCellPos, [&](IntVector2 place) {
        Vec2 way = session()->grid()->globalGetCellPositionForced(place)->node()->position().xy() - finger;
        // The two distances are added: 0.6 across and 0.3 up make 0.9 and count as the board, 0.6
        // and 0.6 make 1.2 and don't. Without unlocked cells every click is off the board.
        return std::abs(way.x) + std::abs(way.y) < nearby;
    });
    if (!isOnBoard && hint().isSkipable) onSkipBtnClick();
}

void RuxaInGameHintBlob::hide() {
    // Asked before the base hides, so that a repeated call leaves the hands alone.
    if (!isHidden()) finger->hide(), swapFinger->hide();
    InGameHintBlob::hide();
}

bool RuxaInGameHintBlob::checkPossibleMove(const InGameHintNewModel& hint,
                                           const FMInGameCycleController& session) {
    if (hint.hintType == InGameHintNewModel::BoosterHint) {
        auto boosts = S::di<BoostSwitcher>();
        auto boost = boosts ? boosts->boostFor(hint.unlockedSkillName()) : nullptr;
        return bool(boost);
    }
    auto& cells = hint.unlockedCellPos;
    // A hint without cells asks for no move, so it can't be impossible. A single cell must hold a
    // block that takes a double tap.
    if (cells.empty()) return true;
    auto first = session.grid()->globalGetCellPositionForced(cells.front());
    if (cells.size() == 1) return first && first->block() && first->block()->isDoubleTapDamaged;
    // Both ends must be among the cells, in either direction: for (2,3) and (3,3) a swap from
    // (3,3) to (2,3) will do as well.
    return std::ranges::any_of(session.availableShuffles(), [&](auto& swap) {
        return std::ranges::count(cells, IntVector2(*swap.sourceCellPosition)) &&
               std::ranges::count(cells, IntVector2(*swap.targetCellPosition));
    });
}

void RuxaInGameHintBlob::point() {
    constexpr double isRead = 2.5; // seconds: what the words say of a widget
    auto& cells = hint().unlockedCellPos;
    if (hint().isFingerDisabled) return;
    if (!widgets().empty()) {
        swapFinger->hide();
        finger->taps = 1;
        finger->showClick(widgets()[0]->position());
        // The words are read first, then the hand changes over to the swap. The hint may end
        // within that time, which is why showSwap() tests isHidden().
        if (asksForSwap(hint())) Tween::call(node(), isRead, {this, &RuxaInGameHintBlob::showSwap});
    } else if (asksForSwap(hint())) {
        showSwap();
    } else if (!cells.empty()) {
        auto place = session()->grid()->globalGetCellPositionForced(cells[0]);
        finger->taps = place->block() && place->block()->isDoubleTapDamaged ? 2 : 1;
        finger->showClick(place->node()->position() - Vec3(0, 0.3f * session()->grid()->cellHeight, 0));
    }
}

void RuxaInGameHintBlob::showSwap() {
    if (isHidden()) return;
    auto& cells = hint().unlockedCellPos;
    auto place = [&](size_t index) { return session()->grid()->globalGetCellPositionForced(cells[index]); };
    bool isUpwards = cells[0].y == 0; // there is no room for the hand below the board
    finger->hide();
    // The bool serves as an index: if cells[0].y is 0 the drag runs from cells[1] to cells[0],
    // otherwise from cells[0] to cells[1].
    swapFinger->showDrag(session(), *place(isUpwards), *place(!isUpwards));
}

std::vector<Rect> RuxaInGameHintBlob::pointers() const {
    std::vector<Rect> areas;
    // The hands are of different types; the casts give the list a single one.
    for (const HintPointer* pointer :
         {static_cast<HintPointer*>(finger.get()), static_cast<HintPointer*>(swapFinger.get())})
        for (auto& area : pointer->covered()) areas.push_back(areaOf(area));
    return areas;
}

}
