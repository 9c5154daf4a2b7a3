/*
 * Picks the sign of the current network at the start if the player is logged in, and again after
 * each session operation.
 */
#include "social/spare/SocialButtonChoose.h"

#include "app/login/ModulesController.h"
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(SocialButtonChoose) {
    d.base<Scriptlet>();
    d.field("_socialButton", &SocialButtonChoose::socialButton);
}

void SocialButtonChoose::onStart() {
    auto social = D::i<ISocialNetworkService>();
    // Without a log-in the button stays as its blueprint has it.
    if (!social || !social->isLogIn()) return;
    chooseSocial();
    if (auto session = D::i<ModulesController>())
        listen(session->sessionOperationCompleted, {this, &SocialButtonChoose::onSessionChanged});
}

void SocialButtonChoose::chooseSocial() {
    std::string tag = D::i<ISocialNetworkService>()->socialNetworkTag();
    socialButton->setActive(true);
    // With the tag "ok" the child "ok" is shown and "vk" is hidden; if no child has that name, all
    // are hidden.
    for (auto& sign : socialButton->children()) sign->setActive(sign->name == tag);
}

}
