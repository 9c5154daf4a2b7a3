/*
 * Shows one sprite in an image and can follow the container's current face or act as a button,
 * which is made only when the first click action arrives.
 */
#include "lobby/avatars/AvatarView.h"

#include "lobby/avatars/UserAvatarContainer.h"

namespace game {

DESCRIBE(AvatarView) {
    d.base<Scriptlet>();
    d.field("image", &AvatarView::image);
    d.field("goldTicketMember", &AvatarView::goldTicketMember);
}

Ref<AvatarView> AvatarView::init(Ref<Sprite> sprite) {
    setSprite(std::move(sprite));
    return this;
}

void AvatarView::setSprite(Ref<Sprite> sprite) {
    if (image) image->sprite = std::move(sprite);
}

void AvatarView::subscribeToChanges(Ref<UserAvatarContainer> container) {
    userAvatarContainer_ = std::move(container);
    listen(userAvatarContainer_->onCurrentAvatarChanged, {this, &AvatarView::setSprite});
}

void AvatarView::addOnClickAction(Action<Ref<AvatarView>> action) {
    if (!button_) {
        button_ = node()->add<Button>();
        button_->target = image;
        if (image) image->takesTouches = true;
    }
    button_->onClick.add({this, [this, action] { action(this); }});
}

// The click actions hang on the button, so destroying it drops them all at once.
void AvatarView::removeAllListeners() { destroyNow(button_); }

}
