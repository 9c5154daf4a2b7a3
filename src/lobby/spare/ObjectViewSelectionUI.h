// Lets the player choose how a thing looks, for free: a tap on it shows a button for each look. What is chosen is seen at
// once, and stays when the player accepts it. One for a scene.
#pragma once

#include "app/panel/UIPanelItemsController.h"
#include "core/registry/ObjectPool.h"
#include "lobby/spare/ObjectContainerViewStates.h"
#include "lobby/spare/ObjectPanelViewUI.h"
#include "ui/popups/BackButtonController.h"
#include "ui/view/ObjectContainerView.h"

namespace game {

class ObjectViewSelectionUI : public Scriptlet,
                              public virtual IObjectViewSelection,
                              public virtual IBackButtonReceiver {
public:
    Ref<ObjectPanelViewUI> option; // copied
    Ref<SceneNode> optionsParent;
    OnOffObjects activeObjects; // on while it is open
    Ref<Button> acceptButton, rejectButton;

    void setIObjectContainerViewStateProvider(std::shared_ptr<IObjectContainerViewStateProvider> provider) {
        stateProvider_ = std::move(provider);
    }
    void registerContainer(Ref<AbstractObjectContainerViewUI> container) override;
    void unRegisterContainer(const Ref<AbstractObjectContainerViewUI>& container) override;
    void setState(const std::string& containerName, const std::string& state);

    void show(Ref<AbstractObjectContainerViewUI> container); // nothing while it is open
    void changeObjectView(const std::string& state);
    void acceptObjectViewChange();
    void rejectObjectViewChange(); // also the back button
    bool isActive() const { return isActive_; }
    const std::vector<Ref<ObjectPanelViewUI>>& options() const { return options_; }

    // For cut-scenes: gives the thing its first look, and the player has to accept one. Calls back at the end, also when
    // there is no such thing.
    Steplet customizeObject(std::string containerName, Action<> callback);

    bool backButtonReceive() override;
    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<ObjectViewSelectionUI>&);

private:
    void finishCustomize();
    Ref<AbstractObjectContainerViewUI> find(const std::string& name) const;

    std::map<std::string, Ref<AbstractObjectContainerViewUI>> containersMap_;
    std::shared_ptr<IObjectContainerViewStateProvider> stateProvider_ =
        std::make_shared<ObjectContainerViewStates>();
    std::shared_ptr<ObjectPool> optionsPool_;
    std::vector<Ref<ObjectPanelViewUI>> options_;
    Ref<AbstractObjectContainerViewUI> activeContainer_;
    std::string previousState_;
    Lock lobby_, signs_; // its signs are away meanwhile
    bool isActive_ = false, isFromSequencerCommand_ = false;
};

}
