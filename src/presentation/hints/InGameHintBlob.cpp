#include "presentation/hints/InGameHintBlob.h"

#include "engine/base/Maths.h"
#include "engine/device/Screen.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(InGameHintBlob) {
    d.base<Scriptlet>();
    d.field("mask", &InGameHintBlob::mask);
    d.field("bubble", &InGameHintBlob::bubble);
    d.field("_hintMessageLabel", &InGameHintBlob::hintMessageLabel);
    d.field("finger", &InGameHintBlob::finger);
    d.field("okBtn", &InGameHintBlob::okBtn);
    d.field("skipBtn", &InGameHintBlob::skipBtn);
    d.call("OnOkBtnClick", &InGameHintBlob::onOkBtnClick);
    d.call("OnSkipBtnClick", &InGameHintBlob::onSkipBtnClick);
}

void InGameHintBlob::init(const InGameHintNewModel& hint, const Ref<FMInGameCycleController>& session) {
    hint_ = hint;
    session_ = session;
    auto input = session->node()->get<GridInputController>();
    for (auto& position : session->grid()->currentSector().allCellPositionList())
        if (!std::ranges::count(hint.unlockedCellPos, IntVector2(*position)))
            locks_.push_back(input->lockCellPosition(*position));
    if (hint.isMessageHint()) locks_.push_back(session->lockInput()); // nothing else happens either
    session->finishStepEvent.add({this, &InGameHintBlob::close});
    locks_.push_back(session->idleTime()->lockHints());
    locks_.push_back(session->lockClock());

    hintMessageLabel->key = hint.message;
    okBtn->setActive(hint.isMessageHint());
    skipBtn->setActive(hint.isSkipable && !hint.isMessageHint());
    wideSize_ = bubble->size();
    arrange();
    Screen::resized.add({this, &InGameHintBlob::arrange});
    finger->setActive(false);
    if (!isPointing()) return;
    std::vector<Vec3> path;
    auto grid = session->grid();
    for (IntVector2 place : hint.unlockedCellPos)
        if (auto position = grid->globalGetCellPositionForced(place))
            path.push_back(position->node()->position() - Vec3(0, 0.42f * grid->cellHeight, 0));
    if (path.size() != 2) path.resize(1);
    point(path);
}

void InGameHintBlob::onDestroy() { Screen::resized.remove({this, &InGameHintBlob::arrange}); }

Rect InGameHintBlob::areaOf(const Rect& inWorld) const {
    Vec2 low = node()->toLocal(inWorld.min()).xy();
    return {low, node()->toLocal(inWorld.max()).xy() - low};
}

void InGameHintBlob::arrange() {
    auto grid = session_->grid();
    Vec2 cell{grid->cellWidth, grid->cellHeight};
    mask->holes.clear();
    for (IntVector2 place : hint_.visibleCellPos)
        if (auto position = grid->globalGetCellPositionForced(place))
            mask->holes.push_back(areaOf({position->node()->position().xy() - cell / 2, cell}));
    placeWords();
}

// On the side of the board that shows nothing, close to what they speak of. Where both are too narrow they stand beside
// the board.
void InGameHintBlob::placeWords() {
    constexpr float gap = 20;
    auto button = okBtn->get<UiRect>();
    Rect room = node()->get<UiRect>()->rect();
    Rect board = areaOf(session_->grid()->currentSector().sectorRect());
    float low = room.max().y, high = room.y; // of what is shown
    for (auto& hole : mask->holes) low = std::min(low, hole.y), high = std::max(high, hole.max().y);
    if (isPointing()) low -= finger->get<UiRect>()->size().y;

    float under = okBtn->isActive() ? gap / 2 + button->size().y : 0; // the words
    float above = room.max().y - high, below = low - room.y, beside = room.max().x - board.max().x - 3 * gap;
    Vec2 size = wideSize_, middle = board.centre();
    if (high > low && std::max(above, below) < size.y + under + 2 * gap && beside > size.x / 3) {
        size = {beside, 1.8f * size.y};
        middle.x = room.max().x - gap - size.x / 2;
    } else if (high > low) {
        float half = gap + (size.y + under) / 2;
        middle.y = above > below ? high + half : low - half;
        float end = half - gap / 2; // rather over what they speak of than out of sight
        middle.y = std::clamp(middle.y, room.y + end, std::max(room.y + end, room.max().y - end));
    }
    bubble->setSizeDelta(size);
    bubble->setAnchoredPosition(middle + Vec2(0, under / 2));
    button->setAnchoredPosition(middle - Vec2(0, (size.y + gap / 2) / 2));
}

bool InGameHintBlob::isPointing() const { return !hint_.isFingerDisabled && !hint_.unlockedCellPos.empty(); }

void InGameHintBlob::pointAt(const UiRect& widget) {
    point({widget.node()->toWorld({widget.rect().centre().x, widget.rect().y, 0})});
}

// The fingertip leads the first place to the second, or taps the only one twice.
void InGameHintBlob::point(std::vector<Vec3> path) {
    path_ = std::move(path);
    finger->setActive(true);
    Tween::value(finger, 0, round, double(round), {this, &InGameHintBlob::moveHand}).repeat(0);
}

// Once every round it is gone for a while, so that it hides nothing for long.
void InGameHintBlob::moveHand(float seconds) {
    constexpr float here = round - 0.5f, fade = 0.15f;
    auto share = [seconds](float from, float to) {
        return std::clamp((seconds - from) / (to - from), 0.f, 1.f);
    };
    finger->get<Image>()->colour.a = std::min(share(0, fade), 1 - share(here - fade, here));
    Vec3 place = path_[0];
    float size = 1;
    if (path_.size() == 2)
        place = lerp(path_[0], path_[1], 0.5f - 0.5f * std::cos(pi * share(0.35f, 1)));
    else
        size -= 0.15f * (std::sin(pi * share(0.3f, 0.6f)) + std::sin(pi * share(0.65f, 0.95f)));
    finger->setPosition({place.x, place.y, finger->position().z});
    finger->setLocalScale({size, size, 1});
}

// Who reads on although a move is asked for knows the game.
void InGameHintBlob::onOkBtnClick() {
    isSkipTutorial = !hint_.unlockedCellPos.empty();
    close();
}

void InGameHintBlob::onSkipBtnClick() {
    isSkipTutorial = true;
    close();
}

void InGameHintBlob::close() {
    if (std::exchange(isClosing_, true)) return;
    locks_.clear();
    finger->setActive(false);
    Tween::alpha(node(), 0, 0.2).onComplete({this, [this] {
                                                 closed.raise(this);
                                                 destroy(node());
                                             }});
}

}
