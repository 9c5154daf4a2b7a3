#include "presentation/hints/InGameHintBlob.h"

#include "engine/device/Screen.h"
#include "engine/motion/Tween.h"
#include "presentation/hints/InGameUIMaskBuilder.h"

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
    showMask();
    Screen::resized.add({this, &InGameHintBlob::showMask});

    // The words stand on the half of the board that shows less.
    float height = 0;
    for (IntVector2 place : hint.visibleCellPos)
        if (auto position = session->grid()->globalGetCellPositionForced(place))
            height += position->node()->position().y;
    Vec2 place = bubble->anchoredPosition();
    if (height > 0) place.y = -place.y;
    bubble->setAnchoredPosition(hint.visibleCellPos.empty() ? Vec2(place.x, 0) : place);
    bool isPointing = !hint.isFingerDisabled && !hint.unlockedCellPos.empty();
    finger->setActive(isPointing);
    if (isPointing) point();
}

void InGameHintBlob::onDestroy() { Screen::resized.remove({this, &InGameHintBlob::showMask}); }

void InGameHintBlob::showMask() {
    auto camera = Camera::main();
    InGameUIMaskBuilder builder(session_->grid(), camera, camera->node()->position());
    InGameUIMaskModel model;
    model.cellPos = hint_.visibleCellPos;
    auto texture = builder.buildTexture(model, {0.02f, 0.08f, 0.2f, 0.72f}, {0, 0, 0, 0});
    mask->sprite = Sprite::create(texture, {0, 0, float(texture->width), float(texture->height)});
}

// From the first position to the second, again and again, if there are two; else it taps the first.
void InGameHintBlob::point() {
    auto grid = session_->grid();
    auto place = [&](size_t i) {
        auto position = grid->globalGetCellPositionForced(hint_.unlockedCellPos[i]);
        Vec3 at = position ? position->node()->position() : Vec3();
        return at + Vec3(0.18f, -0.28f, finger->position().z); // its fingertip
    };
    finger->setPosition(place(0));
    if (hint_.unlockedCellPos.size() == 2)
        Tween::move(finger, place(1), 0.7).ease(Ease::InOutQuad).delay(0.5).repeat(0);
    else
        Tween::scale(finger, 0.85f, 0.35).pingPong(0);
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
