/*
 * Turns the --link option into a pending link and has the deep link manager look for it at once.
 * Without a manager the link just stays pending.
 */
#include "outreach/links/LinkAct.h"

#include "core/registry/ComponentProvider.h"
#include "engine/device/sdk/Sdk.h"
#include "outreach/links/DeepLinksManager.h"

namespace game {

DESCRIBE(LinkAct) { d.base<Act>().creates<Act>(); }

LinkAct::LinkAct()
    : Act("link", "a link that leads to the game, such as olvexlinkfb://id=welcome; or its id alone",
          "--link", When::Launching) {
    takes("address", address_);
}

std::string LinkAct::address() const {
    return address_.find("://") == address_.npos ? "olvexlinkfb://id=" + address_ : address_;
}

void LinkAct::begin() {
    Sdk::identity().pendingLink = address();
    if (auto links = D::i<DeepLinksManager>()) links->checkForNewDeepLinks();
}

}
