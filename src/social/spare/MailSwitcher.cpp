/*
 * Looks for displayable requests once, at its start, and hides its node if there are none; without
 * a SocialRequestController the node stays as it is.
 */
#include "social/spare/MailSwitcher.h"

#include "core/registry/ComponentProvider.h"
#include "engine/scene/SceneNode.h"
#include "social/letters/SocialRequestController.h"

namespace game {

DESCRIBE(MailSwitcher) { d.base<Scriptlet>(); }

void MailSwitcher::onStart() {
    auto letters = D::i<SocialRequestController>();
    if (letters && letters->incomingDisplayableRequests().empty()) node()->setActive(false);
}

}
