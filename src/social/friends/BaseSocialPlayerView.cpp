#include "social/friends/BaseSocialPlayerView.h"

#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(BaseSocialPlayerView) {
    d.base<Scriptlet>();
    d.field("iSocialUserViewSceneNodeDelegate", &BaseSocialPlayerView::iSocialUserViewSceneNodeDelegate);
}

Ref<ISocialUserView> BaseSocialPlayerView::userView() const {
    return iSocialUserViewSceneNodeDelegate->get<ISocialUserView>();
}

void BaseSocialPlayerView::setRate(int rate) {
    if (std::exchange(rate_, rate) != rate) updateRate(rate);
}

void BaseSocialPlayerView::setScore(int score) {
    if (std::exchange(score_, score) != score) updateScore(score);
}

void BaseSocialPlayerView::setUser(const SocialUserPtr& user) {
    auto view = userView();
    if (!user || user == view->user()) return;
    view->setUser(user);
    setPlayer(user->isAppInstalled());
    auto social = D::i<ISocialNetworkService>();
    setMe(social && social->user() && social->user()->id() == user->id());
}

}
