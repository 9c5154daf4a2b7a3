/*
 * The base class sets the network icons once at the start, and the derived button adds a log-in
 * with its own tag.
 */
#include "social/spare/NetworkLoginButton.h"

#include "app/login/ModulesController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"

namespace game {

DESCRIBE(NetworkSessionButton) {
    d.base<Scriptlet>();
    d.field("fbIcon", &NetworkSessionButton::fbIcon);
    d.field("okIcon", &NetworkSessionButton::okIcon);
    d.field("vkIcon", &NetworkSessionButton::vkIcon);
    // The method is virtual, so a click bound here reaches the override in NetworkLoginButton; the
    // base itself does nothing.
    d.call("OnButtonClick", &NetworkSessionButton::onButtonClick);
}
DESCRIBE(NetworkLoginButton) {
    d.base<NetworkSessionButton>();
    d.field("networkTag", &NetworkLoginButton::networkTag);
}

void NetworkSessionButton::onStart() {
    auto build = CustomBuildSettings::instance();
    // An icon that isn't set is skipped; the others are shown or hidden by the build's tags.
    if (fbIcon) fbIcon->setActive(build->haveSocialTag("fb"));
    if (okIcon) okIcon->setActive(build->haveSocialTag("ok"));
    if (vkIcon) vkIcon->setActive(build->haveSocialTag("vk"));
}

void NetworkLoginButton::onButtonClick() { D::i<ModulesController>()->login(false, networkTag); }

}
