#include "lobby/select/ImageSelectUI.h"

#include "app/panel/UIPanelItemsController.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Resources.h"
#include "data/products/ProductModel.h"
#include "data/resources/ResourceModel.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/Events.h"
#include "lobby/camera/CameraController.h"
#include "lobby/characters/IIslandIdleManager.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoSaveManager.h"
#include "lobby/objects/IsoStaticBuildBark.h"
#include "lobby/objects/ObjectClicker.h"
#include "lobby/select/ImageSelectTutorial.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(ImageSelectUI) {
    d.base<Scriptlet>().implements<IImageSelectUI>();
    d.field("optView", &ImageSelectUI::optView);
    d.field("targetGrid", &ImageSelectUI::targetGrid);
    d.field("acceptButton", &ImageSelectUI::acceptButton);
    d.field("declineButton", &ImageSelectUI::declineButton);
    d.field("title", &ImageSelectUI::title);
    d.field("acceptMark", &ImageSelectUI::acceptMark);
    d.field("price", &ImageSelectUI::price);
    d.field("priceLabel", &ImageSelectUI::priceLabel);
    d.field("purse", &ImageSelectUI::purse);
    d.field("container", &ImageSelectUI::container);
    d.field("tweeners", &ImageSelectUI::tweeners);
    d.field("buttonsTime", &ImageSelectUI::buttonsTime);
    d.field("tutorial", &ImageSelectUI::tutorial);
    d.field("zoom", &ImageSelectUI::zoom);
    d.field("cameraTime", &ImageSelectUI::cameraTime);
    d.field("cameraOffset", &ImageSelectUI::cameraOffset);
    d.call("OnAcceptButtonClick", &ImageSelectUI::onAcceptButtonClick);
    d.call("OnCloseButton", &ImageSelectUI::onCloseButton);
}

void ImageSelectUI::onCreate() {
    SceneComponentProvider::registerComponent<ImageSelectUI>(this);
    SceneComponentProvider::registerComponent<IImageSelectUI>(Ref<IImageSelectUI>(this, *this));
    light_ = node()->add<LookLight>();
    backButton_ = node()->add<BackButtonReceiver>();
    backButton_->setup({this, [this] {
                            if (!has(ImageSelectionFlags::isSequence) && declineButton->interactable)
                                onCloseButton();
                        }});
}

void ImageSelectUI::show(const std::string& isoObjectName, int flags, Action<> callback) {
    if (isOpen_) {
        DebugConsole::log("The panel for looks is open already, " + isoObjectName + " has to wait",
                          LogType::Error);
        return callback();
    }
    isOpen_ = true;
    flags_ = flags;
    callback_ = std::move(callback);
    currentSelection_ = {};
    notify(ImageSelectShown{{.isBuild = has(ImageSelectionFlags::build), .isoObjectName = isoObjectName}});
    locks_.push_back(ILobbyCycleController::holdLobby());
    if (auto clicker = S::di<ObjectClicker>()) locks_.push_back(clicker->lock());
    if (auto idles = S::di<IIslandIdleManager>()) locks_.push_back(idles->stopIdleManager());
    locks_.push_back(IsoStaticBuildBark::hideAll());
    startSteplet(open(isoObjectName));
}

Steplet ImageSelectUI::open(std::string isoObjectName) {
    auto field = S::di<IsoFieldController>();
    while (!field->isInitialized()) co_yield nullptr;
    auto object = field->getIsoFieldObjectByName(isoObjectName).as<AbstractIsoStaticObject>();
    if (!object) {
        DebugConsole::log("Can't find IsoObject with name " + isoObjectName, LogType::Error);
        locks_.clear();
        isOpen_ = false;
        std::exchange(callback_, {})();
        co_return;
    }
    target_ = object->topParent();
    target_->startCustomize();
    if (target_->hideOthersOnCustomize) field->disableIsoAlives();
    auto idles = S::di<IIslandIdleManager>();
    if (idles && !has(ImageSelectionFlags::isSequence)) idles->softStopAllIdleActivity();
    addOptions();
    appear();
    showTarget();
    light_->shineOn(target_->node());
}

void ImageSelectUI::addOptions() {
    bool isFree = has(ImageSelectionFlags::freeSelection);
    for (StateOfISO& state : target_->stateList()) {
        if (!state.isSelectableByPlayer) continue;
        auto option = instantiate(optView->node(), targetGrid)->get<OptionView>();
        options_.push_back(option);
        option->node()->setActive(true);
        option->toggle->onChange.add({this, [this, option](bool isOn) {
                                          if (isOn) onSelectionChange(option);
                                      }});
        if (has(ImageSelectionFlags::showTutorial) && tutorial)
            option->toggle->onTouch.add({tutorial.get(), &ImageSelectTutorial::onOptionTouched});
        option->init(state, isFree);
        option->toggle->interactable = !has(ImageSelectionFlags::showTutorial);
    }
    auto* current = target_->currentStateSilent();
    for (auto& option : options_)
        if (current && option->state().name == current->name) option->toggle->setOn(true);
    if (has(ImageSelectionFlags::build) && !options_.empty()) options_[0]->toggle->setOn(true);
}

void ImageSelectUI::appear() {
    bool isSequence = has(ImageSelectionFlags::isSequence);
    if (auto panel = D::i<UIPanelItemsController>()) locks_.push_back(panel->keepAway());
    container->setActive(true);
    purse->setActive(!has(ImageSelectionFlags::freeSelection));
    declineButton->node()->setActive(!isSequence);
    setUsable(true);
    backButton_->registerReceiver();
    for (auto& tweener : tweeners) {
        tweener->resetToBeginning();
        tweener->playForward();
    }
    if (!has(ImageSelectionFlags::showTutorial) || !tutorial) return;
    acceptButton->interactable = false;
    Tween::call(node(), buttonsTime, {this, [this] { tutorial->showTutorial(acceptButton, options_); }})
        .realTime();
}

// The thing comes near, beside the panel.
void ImageSelectUI::showTarget() {
    auto camera = S::di<CameraController>();
    if (has(ImageSelectionFlags::isSequence)) locks_.push_back(camera->forbidCameraControl());
    startCameraZoom_ = camera->targetOrCurrentZoomPercent();
    camera->stopFollowing();
    camera->tryFocusAndZoomSmooth(target_->focusTransform(), {zoom, true},
                                  {.offset = cameraOffset, .time = cameraTime, .choseFastest = false});
}

void ImageSelectUI::onSelectionChange(const Ref<OptionView>& option) {
    bool isFirst = !currentSelection_;
    currentSelection_ = option;
    const StateOfISO& state = option->state();
    target_->showPreview(state.name);
    auto& sounds = AudioManager::instance()->soundController();
    if (!isFirst && (state.customizeType == BuildType::Alpha || state.customizeType == BuildType::CrossAlpha))
        sounds.play("IsoObjectAlpha");
    for (auto& one : options_) one->onSelectionChanged();
    title->text = Localization::get(state.descriptionTag);
    showPrice();
}

// What accepting costs now.
void ImageSelectUI::showPrice() {
    const StateOfISO& state = currentSelection_->state();
    bool costs = !state.alreadyBought && !has(ImageSelectionFlags::freeSelection);
    price->setActive(costs);
    acceptMark->setActive(!costs);
    priceLabel->text = Text::toText(state.cost);
}

void ImageSelectUI::onAcceptButtonClick() {
    if (!currentSelection_ || !acceptButton->interactable) return;
    if (has(ImageSelectionFlags::showTutorial) && tutorial) tutorial->onAcceptClicked();
    const StateOfISO& state = currentSelection_->state();
    if (state.name == target_->currentStateSilent()->name) return hide();
    if (!state.alreadyBought && !has(ImageSelectionFlags::freeSelection) && !buy(state)) return;
    setUsable(false); // so that nothing is built twice
    PlayerWallet::whenSaved({this, [this, name = state.name] {
                                 if (target_) finishCustomizing(name);
                             }});
}

// False when it can't be paid, and the player has been told.
bool ImageSelectUI::buy(const StateOfISO& state) {
    auto change = target_->getBuildModification(state.name, has(ImageSelectionFlags::build));
    if (!change) {
        DebugConsole::log("Attempt to create udModification for nonexisting state\nobject: " + target_->name +
                              "\nstate: " + state.name,
                          LogType::Error);
        return false;
    }
    ProductModel product(-1, "IsoStateProduct." + target_->name + "." + state.name);
    product.setModifications(change->modifications);
    product.inGameCurrencyModifications = {UDModification::createUDModification<ResourceModel>(
        Resources::goldResourceName, "count", {.delta = -change->price})};
    return S::di<IsoSaveManager>()->requestPurchase(product);
}

void ImageSelectUI::finishCustomizing(const std::string& stateName) {
    AudioManager::instance()->soundController().play("AcceptButtonClick");
    auto field = S::di<IsoFieldController>();
    if (has(ImageSelectionFlags::build)) {
        auto onBuildStarted = [this](Ref<AbstractIsoStaticObject>) { hide(); };
        if (!field->buildIsoStaticState(target_, stateName, -1, {this, onBuildStarted})) hide();
    } else {
        field->changeIsoStaticObjectState(target_, target_->indexOfState(stateName));
        hide();
    }
}

void ImageSelectUI::onCloseButton() {
    auto* current = target_->currentStateSilent();
    for (auto& option : options_)
        if (current && option->state().name == current->name) currentSelection_ = option;
    hide();
}

void ImageSelectUI::setUsable(bool isUsable) {
    acceptButton->interactable = declineButton->interactable = isUsable;
    if (!isUsable)
        for (auto& option : options_) option->toggle->interactable = false;
}

void ImageSelectUI::hide() {
    setUsable(false);
    backButton_->unregisterReceiver();
    std::string state = currentSelection_ ? currentSelection_->state().name : "";
    target_->stopCustomize();
    light_->fade();
    notify(ImageSelectHidden{{.isBuild = has(ImageSelectionFlags::build), .isoObjectName = target_->name},
                             state});
    startSteplet(leaveTarget(target_->focusTransform()));
    for (auto& tweener : tweeners) tweener->playReverse();
    Tween::call(node(), buttonsTime, {this, &ImageSelectUI::onHidden}).realTime();
}

// After a quick choice it is still coming near.
Steplet ImageSelectUI::leaveTarget(Ref<SceneNode> place) {
    auto camera = S::di<CameraController>();
    CameraFocus focus{.time = cameraTime, .choseFastest = false};
    while (place && !camera->tryFocusAndZoomSmooth(place, {startCameraZoom_, true}, focus)) co_yield nullptr;
}

void ImageSelectUI::onHidden() {
    for (auto& option : std::exchange(options_, {})) destroy(option->node());
    container->setActive(false);
    if (target_->hideOthersOnCustomize) S::di<IsoFieldController>()->enableIsoAlives();
    locks_.clear();
    isOpen_ = false;
    std::exchange(callback_, {})();
}

}
