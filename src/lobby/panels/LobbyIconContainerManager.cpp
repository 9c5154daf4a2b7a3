#include "lobby/panels/LobbyIconContainerManager.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(LobbyIconContainerManager) {
    d.base<Scriptlet>();
    d.field("panels", &LobbyIconContainerManager::panels);
}

void LobbyIconContainerManager::onCreate() {
    SceneComponentProvider::registerComponent<LobbyIconContainerManager>(this);
    for (auto& panel : panels)
        if (panel) panelsMap_[panel->position].push_back(panel);
}

void LobbyIconContainerManager::onEnable() {
    auto popups = D::i<IPopupManager>();
    if (!popups) return;
    listen(popups->openPopupStarted, {this, &LobbyIconContainerManager::onPopupOpening});
    listen(popups->openPopupFailed, {this, &LobbyIconContainerManager::onPopupsGone});
    listen(popups->closePopupStarted, {this, &LobbyIconContainerManager::onPopupsGone});
}

void LobbyIconContainerManager::onPopupsGone() {
    auto popups = D::i<IPopupManager>();
    if (!popups || popups->isPopupOpenedOrOpening()) return;
    iconsVisibility = true;
    externalUpdateIconsVisibility();
}

void LobbyIconContainerManager::externalUpdateIconsVisibility() {
    for (auto& [side, panels] : panelsMap_)
        for (auto& panel : panels) panel->updateIconsVisibility();
}

Ref<AbstractLobbyIconPanel> LobbyIconContainerManager::panelFor(const Ref<BaseLobbyIcon>& icon) const {
    Ref<AbstractLobbyIconPanel> best;
    for (auto& [side, panels] : panelsMap_)
        if (icon->panel == LobbyIconSide::Any || icon->panel == side)
            for (auto& panel : panels)
                if (!best || panel->free() > best->free()) best = panel;
    return best;
}

Ref<BaseLobbyIcon> LobbyIconContainerManager::addIcon(const std::string& name, AssetReference link) {
    auto asset = link.asset<SceneNode>();
    return asset ? addIcon(name, asset->get<BaseLobbyIcon>()) : nullptr;
}

Ref<BaseLobbyIcon> LobbyIconContainerManager::addIcon(const std::string& name,
                                                      Ref<BaseLobbyIcon> iconTemplate) {
    if (auto known = getIcon(name)) return known;
    auto panel = iconTemplate ? panelFor(iconTemplate) : nullptr;
    if (!panel) return {};
    auto icon = instantiate(iconTemplate->node(), panel->node())->get<BaseLobbyIcon>();
    insert(name, icon, panel);
    return icon;
}

bool LobbyIconContainerManager::addIconInstance(const std::string& name, Ref<BaseLobbyIcon> icon) {
    auto panel = icon ? panelFor(icon) : nullptr;
    return panel && insert(name, icon, panel);
}

bool LobbyIconContainerManager::insert(const std::string& name, const Ref<BaseLobbyIcon>& icon,
                                       const Ref<AbstractLobbyIconPanel>& panel) {
    if (knownIcons_.contains(name) || !panel->addIcon(name, icon, iconsVisibility)) return false;
    knownIcons_[name] = panel;
    icon->buttonClicked.add({this, &LobbyIconContainerManager::onIconClicked});
    return true;
}

Ref<BaseLobbyIcon> LobbyIconContainerManager::removeIcon(const std::string& name) {
    auto known = knownIcons_.extract(name);
    auto icon = known ? known.mapped()->removeIcon(name) : nullptr;
    if (!icon) return {};
    icon->buttonClicked.remove({this, &LobbyIconContainerManager::onIconClicked});
    icon->hide();
    return icon;
}

Ref<BaseLobbyIcon> LobbyIconContainerManager::getIcon(const std::string& name) const {
    auto known = knownIcons_.find(name);
    return known == knownIcons_.end() ? nullptr : known->second->getIcon(name);
}

}
