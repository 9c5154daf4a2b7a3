#include "lobby/panels/LobbyScreenplayButton.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(LobbyScreenplayButton) {
    d.base<Scriptlet>();
    d.field("button", &LobbyScreenplayButton::button);
    d.field("arrow", &LobbyScreenplayButton::arrow);
    d.field("blackout", &LobbyScreenplayButton::blackout);
    d.call("OnButtonClick", &LobbyScreenplayButton::onButtonClick);
    d.call("OnDisappeared", &LobbyScreenplayButton::onDisappeared);
}

void LobbyScreenplayButton::showButton(const std::string& iconName, Action<> onButtonClicked) {
    if (auto icon = loadIcon(iconName)) {
        button->texture = icon;
        button->setEnabled(true);
    }
    onButtonClicked_ = std::move(onButtonClicked);
    button->node()->setActive(true);
    show(true);
}

void LobbyScreenplayButton::onButtonClick() {
    if (!onButtonClicked_) return;
    show(false);
    std::exchange(onButtonClicked_, {})();
}

void LobbyScreenplayButton::show(bool isShown) {
    constexpr double fadeTime = 0.3;
    isShown_ = isShown;
    button->fade(isShown, fadeTime, true);
    for (auto& part : {arrow, blackout})
        if (part) part->setActive(isShown);
}

void LobbyScreenplayButton::onDisappeared() { button->node()->setActive(false); }

Ref<Texture> LobbyScreenplayButton::loadIcon(const std::string& name) {
    if (name.empty()) return {};
    auto asset = CommonAssetBundleManager::instance()->loadResource("ScreenplayButtons/" + name + ".png");
    auto icon = asset.as<Texture>();
    if (!asset)
        DebugConsole::log("Failed to load screenplayButton icon " + name, LogType::Error);
    else if (!icon)
        DebugConsole::log("Loaded object sprite for screenplayButton " + name, LogType::Error);
    return icon;
}

}
