/*
 * Shows and hides the signs of a scene together and keeps a register of them by name. Signs enter
 * and leave it by themselves; one that takes another's place keeps a link to it, so that the other
 * can return. Holders are run one after another, and while the panel is held, show, hide and
 * showOnly do nothing and aren't made up for later. showItem and hideItem reach a single sign even
 * then.
 */
#include "app/panel/UIPanelItemsController.h"

namespace game {

DESCRIBE(UIPanelItemsController) {
    d.base<Scriptlet>();
    d.field("tweenSettings", &UIPanelItemsController::tweenSettings);
}

void UIPanelItemsController::onCreate() {
    ComponentProvider::registerComponent<UIPanelItemsController>(this);
    away_.changed.add({this, &UIPanelItemsController::follow});
}

void UIPanelItemsController::follow() {
    if (isHidden_) return; // but for those beside a popup
    for (auto& [name, item] : items_) away_.isLocked() ? item->hide(true) : item->show(true);
}

void UIPanelItemsController::show(bool isAnimated) {
    if (isHeld()) return;
    isHidden_ = false;
    // The wish is recorded all the same: when the lock goes, follow finds isHidden_ false and
    // shows the signs.
    if (away_.isLocked()) return;
    for (auto& [name, item] : items_) item->show(isAnimated);
    lobbyItemsShown.raise();
}

void UIPanelItemsController::hide(bool isAnimated, const std::set<std::string>& except) {
    if (isHeld()) return;
    isHidden_ = true;
    for (auto& [name, item] : items_)
        if (!except.contains(name)) item->hide(isAnimated);
    lobbyItemsHidden.raise();
}

// Leaves isHidden_ as it was, so a sign that registers later still goes by the last show or hide.
void UIPanelItemsController::showOnly(const std::set<std::string>& names, bool isAnimated) {
    if (isHeld()) return;
    for (auto& [name, item] : items_) names.contains(name) ? item->show(isAnimated) : item->hide(isAnimated);
}

void UIPanelItemsController::showItem(const std::string& name, bool isAnimated) {
    if (auto item = getTutorialObject(name)) item->show(isAnimated);
}

void UIPanelItemsController::hideItem(const std::string& name, bool isAnimated) {
    if (auto item = getTutorialObject(name)) item->hide(isAnimated);
}

Ref<PanelItemView> UIPanelItemsController::getTutorialObject(const std::string& name) const {
    auto item = items_.find(name);
    return item == items_.end() ? nullptr : item->second;
}

void UIPanelItemsController::registerItem(Ref<PanelItemView> item) {
    // The made-up name, "#1" for the first, is written back because unregisterItem finds the sign
    // by it. It also means that no sign is kept under an empty name, so an empty overriddenView
    // matches nothing.
    if (item->viewName.empty()) item->viewName = "#" + std::to_string(++unnamed_);
    item->setSettings(tweenSettings);
    if (isHidden_) item->hide(false);

    // It takes the place of the one that it names, or of one that has its name.
    for (auto& name : {item->overriddenView, item->viewName})
        if (auto old = items_.extract(name)) {
            // The old sign is out of items_ by now, so calls for the whole panel no longer reach
            // it and it stays away until its successor leaves.
            old.mapped()->hide(false);
            item->override_ = old.mapped();
            break;
        }
    items_[item->viewName] = item;
    stagger(item->location);
}

void UIPanelItemsController::unregisterItem(Ref<PanelItemView> item) {
    auto before = std::exchange(item->override_, {});
    auto registered = items_.find(item->viewName);
    // The name may belong to a newer sign by now, so the entry is removed only if it is this very
    // one.
    if (registered != items_.end() && registered->second == item) {
        items_.erase(registered);
        if (before) {
            // The predecessor returns under its own name, which may differ from that of the sign
            // that leaves.
            items_[before->viewName] = before;
            if (!isHidden_) before->show(true);
        }
    } else {
        // The sign was itself replaced, or isn't registered, so nothing on the screen changes and
        // only the link to it is bridged. If C stands over B and B over A, and B goes, C now leads
        // to A.
        for (auto& [name, newest] : items_)
            for (auto one = newest; one; one = one->override_)
                if (one->override_ == item) one->override_ = before;
    }
    stagger(item->location);
}

// Signs of a side column start the later the farther they are from its middle. Five of them with a
// forwardDelay of 0.1 get 0.2, 0.1, 0, 0.1 and 0.2; with four the middle is index 2, which gives
// 0.2, 0.1, 0 and 0.1. It has to run after each change of the register.
void UIPanelItemsController::stagger(PanelItemLocation location) const {
    if (!tweenSettings || (location != PanelItemLocation::Left && location != PanelItemLocation::Right))
        return;
    std::vector<Ref<PanelItemView>> column;
    for (auto& [name, item] : items_)
        if (item->location == location) column.push_back(item);
    std::ranges::stable_sort(column, {}, [](auto& item) { return item->height(); });
    int middle = int(column.size()) / 2;
    for (int i = 0; i < int(column.size()); ++i)
        column[i]->setCustomTweenDelay(tweenSettings->forwardDelay * float(std::abs(middle - i)));
}

void UIPanelItemsController::addShowHolder(std::shared_ptr<ITopPanelHolder> holder) {
    holders_.push_back(std::move(holder));
    // A loop that is already running comes to the new holder by itself; a second one would pop the
    // same queue.
    if (!isHeld()) holding_ = startSteplet(hold());
}

Steplet UIPanelItemsController::hold() {
    // A holder leaves the queue only when its steplet is over, so those added meanwhile wait
    // behind it.
    for (; !holders_.empty(); holders_.pop_front()) {
        auto holder = holders_.front();
        co_yield holder->hold();
    }
}

}
