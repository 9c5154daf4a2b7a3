/*
 * Fills the labels of a player's entry and switches its parts on and off, passing over each part
 * that is missing.
 */
#include "social/friends/VexelSocialPlayerView.h"

#include "engine/scene/SceneNode.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(VexelSocialPlayerView) {
    d.base<BaseSocialPlayerView>();
    d.field("rateLabel", &VexelSocialPlayerView::rateLabel);
    d.field("scoreLabel", &VexelSocialPlayerView::scoreLabel);
    d.field("myBg", &VexelSocialPlayerView::myBg);
}

void VexelSocialPlayerView::updateRate(int rate) {
    if (rateLabel) rateLabel->text = NumberText::of(rate);
}

void VexelSocialPlayerView::updateScore(int score) {
    if (scoreLabel) scoreLabel->text = NumberText::of(score);
}

void VexelSocialPlayerView::setMe(bool isMe) {
    if (myBg) myBg->setActive(isMe);
}

void VexelSocialPlayerView::setPlayer(bool isPlayer) {
    // Switches the node and not the text, so a score written while it was hidden is there when it
    // shows again.
    if (scoreLabel) scoreLabel->node()->setActive(isPlayer);
}

}
