/*
 * Holds the game still around one hint and lays out its bubble. init takes the locks and the
 * light, and they stay in locks_ until hide or onDestroy clears it. In between, onLateFrame
 * gathers the targets, the room and the text, and only when one of these has changed lets the
 * pointer be placed, the bubble arranged and the tail turned. The order matters, as the bubble
 * keeps clear of the pointer and the tail starts from the finished bubble.
 */
#include "presentation/hints/InGameHintBlob.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "presentation/hints/FreePlace.h"
#include "presentation/hints/InGameUIAccent.h"

namespace game {

namespace {

// The smallest rectangle around them all. For an empty list the result is of no use, and arrange
// takes the sector instead.
Rect around(const std::vector<Rect>& areas) {
    Vec2 low, high;
    for (auto& area : areas) {
        bool isFirst = &area == &areas[0];
        low = isFirst ? area.min() : Vec2(std::min(low.x, area.x), std::min(low.y, area.y));
        high = isFirst ? area.max() : Vec2(std::max(high.x, area.max().x), std::max(high.y, area.max().y));
    }
    return {low, high - low};
}

}

DESCRIBE(InGameHintBlob) {
    d.base<Blob>();
    d.field("bubble", &InGameHintBlob::bubble);
    d.field("_hintMessageLabel", &InGameHintBlob::hintMessageLabel);
    d.field("tail", &InGameHintBlob::tail);
    d.field("answer", &InGameHintBlob::answer);
}

void InGameHintBlob::init(const InGameHintNewModel& hint, const Ref<FMInGameCycleController>& session,
                          std::vector<Ref<SceneNode>> widgets) {
    hint_ = hint;
    session_ = session;
    widgets_ = std::move(widgets);
    hintMessageLabel->key = hint.message;
    // Without unlocked places the whole sector is locked.
    for (auto& position : session->grid()->currentSector().allCellPositionList())
        if (!std::ranges::count(hint.unlockedCellPos, IntVector2(*position)))
            locks_.push_back(session->gridInputController()->lockCellPosition(*position));
    locks_.push_back(session->idleTime()->lockHints());
    locks_.push_back(session->lockClock());
    // Either event may come first, or both; hide does its work once.
    session->finishStepEvent.add({this, &InGameHintBlob::hide});
    session->currentGameResultChangeEventHandler.add({this, &InGameHintBlob::hide});

    if (auto accent = S::di<InGameUIAccent>()) {
        InGameUIMaskModel mask;
        mask.cellPos = hint.visibleCellPos;
        locks_.push_back(accent->showAccent(mask));
        auto inLight = widgets_;
        // The blob itself has to be among the lit nodes, or its words would stand in the dark with
        // the rest.
        inLight.push_back(node());
        locks_.push_back(accent->showUIAccentFor(std::move(inLight)));
    }
    Tween::alpha(node(), 1, 0.25).from(0);
}

void InGameHintBlob::hide() {
    if (std::exchange(isHidden_, true)) return;
    // The locks go before the fade, so the player can move again while the bubble is still
    // vanishing.
    locks_.clear();
    finishDisplayEvent.raise(this);
    Tween::alpha(node(), 0, 0.2).onComplete({this, &InGameHintBlob::destroySelf});
}

void InGameHintBlob::onDestroy() {
    isHidden_ = true; // whoever still calls it
    locks_.clear();
}

Rect InGameHintBlob::inWorld(const Ref<UiRect>& widget) {
    Vec2 low = widget->node()->toWorld(widget->rect().min()).xy();
    return {low, widget->node()->toWorld(widget->rect().max()).xy() - low};
}

Rect InGameHintBlob::areaOf(const Rect& inWorld) const {
    Vec2 low = node()->toLocal(inWorld.min()).xy();
    return {low, node()->toLocal(inWorld.max()).xy() - low};
}

std::vector<Rect> InGameHintBlob::targets() const {
    auto grid = session_->grid();
    Vec2 cell{grid->cellWidth, grid->cellHeight};
    std::vector<Rect> areas;
    // A place that the grid lacks, or a widget that is null, is left out, so the list may be
    // shorter than what was asked for, or empty.
    for (IntVector2 place : hint_.visibleCellPos)
        if (auto position = grid->globalGetCellPositionForced(place))
            areas.push_back(areaOf({position->node()->position().xy() - cell / 2, cell}));
    for (auto& widget : widgets_)
        if (widget) areas.push_back(areaOf(inWorld(widget->get<UiRect>())));
    return areas;
}

void InGameHintBlob::onLateFrame() {
    if (isHidden()) return;
    Arrangement now{targets(), node()->get<UiRect>()->rect(), hintMessageLabel->node()->get<Label>()->text};
    if (now == arranged_) return;
    arranged_ = std::move(now);
    // Before arrange, which asks pointers() for the areas to keep clear of.
    point();
    arrange();
}

// As broad as it likes to be; flat or narrow where only that keeps it off what it speaks of.
void InGameHintBlob::arrange() {
    // Tries shapes in order of preference and measures the words in each. The first that covers
    // nothing is taken, else the one that covers least.
    constexpr float edge = 6, gap = 12, beside = 18;
    constexpr Vec2 before{36, 22}, after{36, 18}; // the frame around the words
    auto grown = [](const Rect& area, float by) {
        return Rect(area.min() - Vec2(by, by), area.size() + Vec2(2 * by, 2 * by));
    };
    Rect home = around(arranged_.targets);
    if (arranged_.targets.empty()) home = areaOf(session_->grid()->currentSector().sectorRect());
    std::vector<Rect> taken = pointers();
    for (auto& target : arranged_.targets) taken.push_back(grown(target, gap));

    auto words = hintMessageLabel->node()->get<UiRect>();
    Vec2 button = answer->node()->isActive() ? answer->size() : Vec2();
    struct Shape {
        float width;
        bool isFlat = false; // the button stands beside the words
    };
    FreePlace best;
    Vec2 size;
    bool isFlat = false;
    for (Shape shape : {Shape{720},
                        {560},
                        {480},
                        {900, true},
                        {800, true},
                        {720, true},
                        {640, true},
                        {430},
                        {400},
                        {370},
                        {340},
                        {310},
                        {280}}) {
        // Without a visible button a flat shape has nothing to put beside the words.
        if (shape.isFlat && button.x == 0) continue;
        // With a button of 200 by 60 an upright shape keeps 22 + 60 = 82 free below the words, and
        // a flat one 36 + 200 + 18 = 254 to their right.
        Vec2 low = before, high = after;
        (shape.isFlat ? high.x : low.y) += shape.isFlat ? button.x + beside : button.y;
        bubble->setSizeDelta({shape.width, 2 * shape.width}); // room enough for all its lines
        words->setOffsetMin(low);
        words->setOffsetMax(-high);
        // Read after the width and the frame are set, since the line breaks depend on them.
        Vec2 own = words->node()->get<Label>()->textSize();
        if (!shape.isFlat) own.x = std::max(own.x, button.x);
        own += low + high + Vec2(2, 2);
        // Growing by a minus shrinks the room, so that the bubble keeps 6 away from its border.
        auto place = FreePlace::find(grown(arranged_.room, -edge), own, taken, home);
        // size.x is 0 until a shape has been taken, so the first one counts whatever it covers. On
        // a tie the earlier shape stays.
        if (size.x > 0 && place.covered >= best.covered) continue;
        best = place;
        size = own;
        isFlat = shape.isFlat;
        if (best.covered == 0) break;
    }
    // The loop has left the offsets of the last shape tried, which need not be the best one.
    words->setOffsetMin(before + Vec2(0, isFlat ? 0 : button.y));
    words->setOffsetMax(-after - Vec2(isFlat ? button.x + beside : 0, 0));
    // A flat bubble 400 wide with a button of 100 puts it at x 200 - 6 - 18 - 50 = 126.
    answer->setAnchoredPosition(
        isFlat ? Vec2(size.x / 2 - edge - beside - button.x / 2, (size.y - button.y) / 2) : Vec2(0, 16));
    bubble->setSizeDelta(size);
    bubble->setAnchoredPosition(best.middle);
    placeTail({best.middle - size / 2, size});
}

// Towards the nearest thing that it speaks of, from the side that looks there.
void InGameHintBlob::placeTail(const Rect& sheet) {
    constexpr float corner = 62, below = 5, above = 13, beside = 11; // how far the tip stands out
    // Stays off if there are no targets or the sheet overlaps each of them.
    tail->setActive(false);
    float nearest = std::numeric_limits<float>::max();
    for (auto& target : arranged_.targets) {
        Vec2 middle = target.centre();
        // The point of the sheet closest to the target's middle; the way from there gives both the
        // distance and the side.
        Vec2 foot{std::clamp(middle.x, sheet.x, sheet.max().x), std::clamp(middle.y, sheet.y, sheet.max().y)};
        Vec2 way = middle - foot;
        if (sheet.overlaps(target) || way.lengthSquared() >= nearest) continue;
        nearest = way.lengthSquared();
        bool isUpright = std::abs(way.y) >= std::abs(way.x);
        // On a sheet from x 0 to 400 and y 0 to 100, a target with its middle at (10, -80) gives
        // the tip (62, -5): it is held 62 away from the corner.
        Vec2 tip{std::clamp(middle.x, sheet.x + corner, sheet.max().x - corner),
                 way.y < 0 ? sheet.y - below : sheet.max().y + above};
        // On the same sheet a middle at (500, 50) gives (411, 62). The sheet is too low for two
        // corners, 100 - 62 = 38, so the inner max lifts the upper bound to 62; std::clamp must
        // not get bounds that are crossed.
        if (!isUpright)
            tip = {
                way.x < 0 ? sheet.x - beside : sheet.max().x + beside,
                std::clamp(middle.y, sheet.y + corner, std::max(sheet.y + corner, sheet.max().y - corner))};
        tail->setActive(true);
        tail->setLocalPosition(tip - sheet.centre());
        // The side picture is mirrored for a target on the right.
        tail->setLocalScale({!isUpright && way.x > 0 ? -1.f : 1.f, 1, 1});
        tail->child("Down")->setActive(isUpright && way.y < 0);
        tail->child("Up")->setActive(isUpright && way.y >= 0);
        tail->child("Side")->setActive(!isUpright);
    }
}

}
