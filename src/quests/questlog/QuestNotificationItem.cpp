/*
 * Puts one card on screen, slides it in, and destroys its own node once it has left. It leaves in
 * one of two ways: back along the path it came by, or shrinking towards a given place.
 */
#include "quests/questlog/QuestNotificationItem.h"

#include "engine/motion/Tween.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(QuestNotificationItem) {
    d.base<Scriptlet>();
    d.field("nameLabel", &QuestNotificationItem::nameLabel);
    d.field("iconTexture", &QuestNotificationItem::iconTexture);
    d.field("widget", &QuestNotificationItem::widget);
    d.field("tweener", &QuestNotificationItem::tweener);
    d.field("soundEvent", &QuestNotificationItem::soundEvent);
}

void QuestNotificationItem::show(const std::string& questName, const Ref<Sprite>& questIcon, Vec3 from,
                                 Vec3 to) {
    tweener->from = from;
    tweener->to = to;
    node()->setLocalPosition(from);
    node()->setActive(true);
    nameLabel->text = questName;
    // Without a sprite the icon's node is switched off, so the card shows its text alone.
    iconTexture->node()->setActive(bool(questIcon));
    iconTexture->sprite = questIcon;
    AudioManager::instance()->soundController().play(soundEvent);
}

void QuestNotificationItem::flyTo(const SceneNode& place) {
    constexpr double seconds = 0.45;
    // The slide has to stop first, or it could go on setting the position that the move below
    // animates.
    tweener->setEnabled(false);
    Tween::scale(node(), 0.15f, seconds).ease(Ease::InQuad);
    Tween::move(node(), place.position(), seconds).ease(Ease::InQuad).onComplete({this, [this] {
                                                                                      destroy(node());
                                                                                  }});
}

void QuestNotificationItem::hide() {
    // Added only now, so the end of the slide in doesn't destroy the card.
    tweener->addOnFinished({this, [this] { destroy(node()); }});
    tweener->playReverse();
}

}
