#include "lobby/panels/AbstractLobbyIconPanel.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(AbstractLobbyIconPanel) {
    d.base<Scriptlet>();
    d.field("position", &AbstractLobbyIconPanel::position);
    d.field("iconContainerTemplate", &AbstractLobbyIconPanel::iconContainerTemplate);
}

void AbstractLobbyIconPanel::onCreate() { iconContainerTemplate->setActive(false); }

bool AbstractLobbyIconPanel::addIcon(const std::string& name, Ref<BaseLobbyIcon> icon, bool visibility) {
    if (wrappers_.contains(name)) return false;
    auto wrapper = containersPool_.getObject();
    if (!wrapper)
        wrapper = instantiate(iconContainerTemplate->node(), wrappersParent())->get<BaseLobbyIconWrapper>();
    wrapper->hidden.add({this, &AbstractLobbyIconPanel::onWrapperHidden});
    wrapper->shown.add({this, &AbstractLobbyIconPanel::onWrapperShowRequested});
    wrapper->setIcon(icon);
    wrappers_[name] = {wrapper, icon->node()->isActive(), ++arrivals_};
    wrapper->setActive(false);
    arrange();
    if (visibility) updateIconsVisibility();
    return true;
}

// The same in each visit, whichever came first.
void AbstractLobbyIconPanel::arrange() {
    std::vector<Ref<BaseLobbyIconWrapper>> order; // by name
    for (auto& [name, settings] : wrappers_) order.push_back(settings.wrapper);
    std::ranges::stable_sort(order, {}, [](auto& one) { return one->baseLobbyIcon()->priorityInPanel; });
    int last = int(wrappersParent()->children().size()) - 1;
    for (auto& wrapper : order) wrapper->node()->setSiblingIndex(last);
}

Ref<BaseLobbyIcon> AbstractLobbyIconPanel::getIcon(const std::string& name) const {
    auto entry = wrappers_.find(name);
    return entry == wrappers_.end() ? nullptr : entry->second.wrapper->baseLobbyIcon();
}

Ref<BaseLobbyIcon> AbstractLobbyIconPanel::removeIcon(const std::string& name) {
    auto entry = wrappers_.extract(name);
    if (!entry) return {};
    auto wrapper = entry.mapped().wrapper;
    wrapper->hidden.remove({this, &AbstractLobbyIconPanel::onWrapperHidden});
    wrapper->shown.remove({this, &AbstractLobbyIconPanel::onWrapperShowRequested});
    auto icon = wrapper->baseLobbyIcon();
    wrapper->deinit();
    if (icon) icon->node()->setParent(node()); // the wrapper serves another one next
    containersPool_.releaseObject(wrapper);
    updateUnlessCovered();
    return icon;
}

int AbstractLobbyIconPanel::free() const {
    return places() -
           int(std::ranges::count_if(wrappers_, [](auto& entry) { return entry.second.isVisible; }));
}

void AbstractLobbyIconPanel::updateIconsVisibility() {
    std::vector<const VisibilitySettings*> order;
    for (auto& [name, settings] : wrappers_)
        if (settings.isVisible)
            order.push_back(&settings);
        else
            settings.wrapper->setActive(false);
    std::ranges::sort(order, {}, [](auto* one) {
        return std::pair(-one->wrapper->baseLobbyIcon()->importance, one->arrival);
    });
    for (int i = 0; i < int(order.size()); i++) order[size_t(i)]->wrapper->setActive(i < places());
}

void AbstractLobbyIconPanel::updateUnlessCovered() {
    auto popups = D::i<IPopupManager>();
    if (!popups || !popups->isPopupOpenedOrOpening()) updateIconsVisibility();
}

void AbstractLobbyIconPanel::onWrapperShowRequested(Ref<BaseLobbyIconWrapper> wrapper) {
    setWish(wrapper, true);
    updateUnlessCovered();
}

void AbstractLobbyIconPanel::onWrapperHidden(Ref<BaseLobbyIconWrapper> wrapper) {
    setWish(wrapper, false);
    wrapper->setActive(false);
    updateUnlessCovered();
}

void AbstractLobbyIconPanel::setWish(const Ref<BaseLobbyIconWrapper>& wrapper, bool isVisible) {
    for (auto& [name, settings] : wrappers_)
        if (settings.wrapper == wrapper) settings.isVisible = isVisible;
}

}
