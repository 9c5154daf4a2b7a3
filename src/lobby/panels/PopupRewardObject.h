// Holds a reward up over a popup, explains it, and lets it fly to where it is counted. Then it is gone.
//
//   auto reward = PopupRewardObject::create(blueprint, node(), product);
//   …                                       pay it, see Claims; in the same frame:
//   reward->show({this, &Chest::onTaken});
#pragma once

#include "goods/views/FlyingRewardAnimation.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "lobby/panels/PopupRewardViewsContainer.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "ui/view/AnimatableBehaviour.h"

namespace game {

class PopupRewardObject : public Scriptlet {
public:
    Ref<ResourceViewFactoryMap> resourceViewFactoryMap;
    Ref<SceneNode> previewParent; // the pictures lie below it until they find a place
    // For so many things each, and a row for all other numbers.
    std::vector<Ref<PopupRewardViewsContainer>> containers;
    Ref<AbstractLobbyTutorial> tutorial;  // the reward flies at its end; may be missing
    OnOffObjects additionalObjects;       // on while it is held up
    Ref<SceneNode> containerParent, rays; // those go behind the things

    static Ref<PopupRewardObject> create(const Ref<SceneNode>& blueprint, const Ref<SceneNode>& parent,
                                         std::shared_ptr<ProductModel> product);
    void setUp(); // happens by itself
    void setUpProductView(std::shared_ptr<ProductModel> product);
    const std::shared_ptr<ProductModel>& product() const { return product_; }

    // The node at `showPosition` comes along, mostly what the player has tapped. `onHide` is called also when there is
    // nothing to show.
    void show(Action<> onHide, Ref<SceneNode> showPosition = {});
    void hide(bool fast);

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<PopupRewardObject>&);

private:
    Ref<PopupRewardViewsContainer> containerFor(int things) const;
    bool liesBelow(const Ref<SceneNode>& other) const; // or it is that one
    void hideAfterAnimation();
    void fly();
    void onFlown();
    void animate(const std::string& trigger, Action<> onFinish = {});

    std::shared_ptr<ProductModel> product_;
    ResourceViewFactoryMap::Views rewardViews_;
    Ref<PopupRewardViewsContainer> suitableContainer_;
    Ref<AnimatableTriggerScriptlet> animatable_;
    Action<> onHide_;
    Lock screen_, counters_;
    bool isSetUp_ = false;
};

}
