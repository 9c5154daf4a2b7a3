/*
 * Shows an event's progress as the filled part of a picture, and each gift as taken or still to
 * come. inject has to come first, as progressPerLevel and the default firstProgress read the event
 * that it stores. It also listens to the event's timer, which hides the node when the time is out.
 */
#include "live/events/bar/Blender.h"

#include "engine/motion/Animator.h"

namespace game {

DESCRIBE(Blender::GiftItem) {
    d.field("check", &Blender::GiftItem::check);
    d.field("gift", &Blender::GiftItem::gift);
    d.field("level", &Blender::GiftItem::level);
    d.field("animator", &Blender::GiftItem::animator);
}
DESCRIBE(Blender) {
    d.base<Scriptlet>().implements<IInjectableOf<Ref<BaseSinglePlayerEvent>>>();
    d.field("gifts", &Blender::gifts);
    d.field("blenderForeground", &Blender::blenderForeground);
    d.field("curve", &Blender::curve);
    d.field("timerView", &Blender::timerView);
}

void Blender::GiftItem::setActive(bool isTaken) const {
    if (check) check->setActive(isTaken);
    if (gift) gift->setActive(!isTaken);
}

void Blender::inject(Ref<BaseSinglePlayerEvent> event) {
    event_ = std::move(event);
    // firstProgress is virtual, so a derived blender can start lower than the event stands. With 4
    // of 10 levels the filling is set to 0.4.
    setBlenderProgress(progressPerLevel() * float(firstProgress()));
    setGiftProgress(firstProgress());
    if (timerView) timerView->init(event_->timer());
    listen(event_->timer()->timeOutEvent(), {this, &Blender::onCocktailTimeout});
}

void Blender::setBlenderProgress(float progress) {
    if (blenderForeground) blenderForeground->fillAmount = curve(progress);
}

void Blender::setGiftProgress(int progress) {
    for (auto& gift : gifts) gift.setActive(progress >= gift.level);
}

}
