// The panel for the looks of a thing. Each look that the player touches is shown on the thing itself at once; only what is
// accepted stays. Another look costs gold the first time. Where the story lets something be built, the look is part of
// it, and the building site comes when the panel goes.
//
// While it is open the lobby's widgets make room, and nothing on the island can be touched.
#pragma once

#include "engine/ui/Button.h"
#include "lobby/objects/AbstractIsoStaticObject.h"
#include "lobby/select/LookLight.h"
#include "lobby/select/OptionView.h"
#include "lobby/states/IImageSelectUI.h"
#include "ui/popups/BackButtonReceiver.h"
#include "ui/tweens/UITweener.h"

namespace game {

class ImageSelectTutorial;

class ImageSelectUI : public Scriptlet, public virtual IImageSelectUI {
public:
    Ref<OptionView> optView; // copied for each look
    Ref<SceneNode> targetGrid;
    Ref<Button> acceptButton, declineButton;
    Ref<Label> title;                 // the name of the chosen look
    Ref<SceneNode> acceptMark, price; // on the accept button: one of them is shown
    Ref<Label> priceLabel;
    Ref<SceneNode> purse;                 // the player's gold; shown where it can be needed
    Ref<SceneNode> container;             // all that is seen
    std::vector<Ref<UITweener>> tweeners; // forwards: in
    float buttonsTime = 0.3f;             // seconds that they take
    Ref<ImageSelectTutorial> tutorial;
    float zoom = 0, cameraTime = 0.8f; // how near the camera goes, in percent of the way, and in which time
    Vec2 cameraOffset;                 // of the thing from the middle, in percent of half of what is seen

    void show(const std::string& isoObjectName, int flags, Action<> callback) override;
    bool isActive() const override { return container->isActive(); }
    void hide();

    void onAcceptButtonClick();
    void onCloseButton();

    const std::vector<Ref<OptionView>>& options() const { return options_; }

    void onCreate() override;
    static void describe(Describe<ImageSelectUI>&);

private:
    bool has(int flag) const { return flags_ & flag; }
    Steplet open(std::string isoObjectName);
    void addOptions();
    void appear();
    void showTarget();
    Steplet leaveTarget(Ref<SceneNode> place);
    void onSelectionChange(const Ref<OptionView>& option);
    void showPrice();
    bool buy(const StateOfISO& state);
    void finishCustomizing(const std::string& stateName);
    void setUsable(bool isUsable);
    void onHidden();

    int flags_ = 0;
    bool isOpen_ = false;
    Ref<AbstractIsoStaticObject> target_;
    std::vector<Ref<OptionView>> options_; // in the order of the states
    Ref<OptionView> currentSelection_;
    Action<> callback_;
    float startCameraZoom_ = 0; // percent
    std::vector<Lock> locks_;   // of all that has to wait until it is gone
    Ref<BackButtonReceiver> backButton_;
    Ref<LookLight> light_;
};

}
