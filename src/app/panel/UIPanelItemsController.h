// The signs of a scene, by name: shows and hides them together. Those at the left and right edges come one after another,
// the middle ones first.
#pragma once

#include "app/panel/ITopPanelHolder.h"
#include "app/panel/PanelItemView.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Lock.h"

namespace game {

class UIPanelItemsController : public Scriptlet {
public:
    Ref<TweenPanelPositionAndScaleSettings> tweenSettings;

    // Nothing while they are held.
    void show(bool isAnimated);
    void hide(bool isAnimated, const std::set<std::string>& except = {});
    void showOnly(const std::set<std::string>& names, bool isAnimated);
    bool isHidden() const { return isHidden_; }
    // Out of the way as long as the token lives, whoever shows them meanwhile.
    [[nodiscard]] Lock keepAway() { return away_.lock(); }
    // Also while they are held. An unknown name changes nothing.
    void showItem(const std::string& name, bool isAnimated);
    void hideItem(const std::string& name, bool isAnimated);
    Ref<PanelItemView> getTutorialObject(const std::string& name) const;

    // Keeps them as they are until this one, and all others added meanwhile, are over.
    void addShowHolder(std::shared_ptr<ITopPanelHolder> holder);
    bool isHeld() const { return holding_.isRunning(); }

    Event<> lobbyItemsShown, lobbyItemsHidden;

    void onCreate() override;
    static void describe(Describe<UIPanelItemsController>&);

private:
    friend class PanelItemView;

    void registerItem(Ref<PanelItemView> item);
    void unregisterItem(Ref<PanelItemView> item);
    void follow();
    void stagger(PanelItemLocation location) const;
    Steplet hold();

    std::map<std::string, Ref<PanelItemView>> items_; // of each name the newest; see PanelItemView::override_
    int unnamed_ = 0;
    bool isHidden_ = false;
    Lockable away_;
    std::deque<std::shared_ptr<ITopPanelHolder>> holders_;
    Steplet holding_;
};

}
