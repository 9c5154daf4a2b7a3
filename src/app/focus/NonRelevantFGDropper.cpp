#include "app/focus/NonRelevantFGDropper.h"

#include "app/focus/DropProgressPopup.h"
#include "app/focus/FocusGroupController.h"
#include "app/focus/QuietMoment.h"
#include "core/eventbus/GameEventManager.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Resources.h"
#include "data/products/ProductModel.h"
#include "data/profile/UserProfileController.h"
#include "data/resources/ResourceModel.h"
#include "engine/device/Prefs.h"
#include "level/session/IGameSceneLoader.h"
#include "net/AsyncServerRequest.h"
#include "net/CommonFocusGroupsServerApi.h"
#include "ui/popups/IPopupManager.h"
#include "ui/popups/QuestionPopupInvoker.h"

namespace game {

namespace {

constexpr const char* noteKey =
    "freshStartGift"; // of the device: the gift of a fresh start that isn't complete

bool isNonRelevant(const std::string& focusGroup) {
    static const std::set<std::string> groups{"1",  "3",  "7",  "10", "14", "15", "16",
                                              "17", "18", "19", "20", "21", "22", "25"};
    return groups.contains(focusGroup);
}

UserProfileProvider& profile() { return *UserProfileController::instance()->userProfile(); }

}

std::string NonRelevantFGDropper::getVariativeRewardProduct(float spentUsd) {
    if (spentUsd <= 0) return "kit_pack_2";
    if (spentUsd < 15) return "kit_pack_4";
    return spentUsd < 50 ? "kit_pack_5" : "kit_pack_6";
}

DESCRIBE(NonRelevantFGDropper) { d.implements<IStartService>().creates<IStartService>(); }

void NonRelevantFGDropper::make() {
    ComponentProvider::registerComponent<NonRelevantFGDropper>(shared_from_this());
    StepletRunner::immortalInstance()->runSteplet(check());
}

Steplet NonRelevantFGDropper::check() {
    while (!profile().modelLoaded()) co_yield nullptr;
    co_yield QuietMoment();
    if (Prefs::has(noteKey))
        co_yield startAnew();
    else if (isNonRelevant(profile().focusGroupId()))
        offer();
}

void NonRelevantFGDropper::offer() {
    std::string gift = getVariativeRewardProduct(profile().amountMoneySpentUsd());
    D::i<IPopupManager>()->openPopup(
        popupResource,
        {.opened = {this, [=, this](const Ref<Popup>& popup) {
                        popup->objectiveInit({gift});
                        popup.as<DropProgressPopup>()->onAccepted = {
                            this, [=, this] { StepletRunner::immortalInstance()->runSteplet(accept(gift)); }};
                    }}});
}

Steplet NonRelevantFGDropper::accept(std::string gift) {
    Lock screen = D::i<IUILocker>()->lockGui(false);
    auto userData = D::i<AbstractGEManager>()->getUserDataManager();
    Lock silence = userData->holdSending(); // the server would have the old progress again
    while (userData->isSending()) co_yield nullptr;
    auto servers = D::i<IServerApiManager>();
    auto api = servers->getServerApi<CommonFocusGroupsServerApi>();
    AsyncServerRequest change([&](const ServerApiCallbacks& callbacks) {
        if (api)
            api->changeFG(callbacks, newFGId, profile().focusGroupId());
        else
            callbacks.fail({"", "there is no server"});
    });
    co_yield change;
    if (change.hasError()) {
        DebugConsole::log("SwitchFG server error :: " + change.error().description, LogType::Warning);
        screen.release();
        auto notice = D::i<QuestionPopupInvoker>()->localizedAsk({"network_error", "close"});
        co_yield notice.steplet();
        co_return;
    }
    Prefs::setText(noteKey, gift);
    Prefs::save();
    co_yield nullptr; // it is on the disk
    co_yield startAnew();
}

// May be done twice: the gifts come on top of nothing.
Steplet NonRelevantFGDropper::startAnew() {
    Lock screen = D::i<IUILocker>()->lockGui(false);
    auto userData = D::i<AbstractGEManager>()->getUserDataManager();
    Lock silence = userData->holdSending();
    userData->resetLocalProgress();
    std::map<std::string, std::string> kept;
    for (const char* key : {noteKey, "DeviceID", "TermsPrefKey"})
        if (Prefs::has(key)) kept[key] = Prefs::getText(key);
    Prefs::removeAll();
    for (auto& [key, value] : kept) Prefs::setText(key, value);
    Prefs::save();
    silence.release();

    profile().setQuestFocusGroupChangeAllowed(true);
    auto groups = D::i<FocusGroupController>();
    groups->switchFocusGroup(newFGId);
    while (!groups->isLoaded()) co_yield nullptr;

    giveReward(kept[noteKey]);
    giveReward(unlimLivesReward);
    auto isSaved = std::make_shared<bool>(false);
    userData->whenSaved([isSaved] { *isSaved = true; });
    while (!*isSaved) co_yield nullptr;
    Prefs::remove(noteKey);
    Prefs::save();
    screen.release();
    D::i<IGameSceneLoader>()->loadLobby();
}

void NonRelevantFGDropper::giveReward(const std::string& productName) {
    auto manager = D::i<AbstractGEManager>();
    auto product = manager->getModelManager()->getModel<ProductModel>(productName);
    if (!product) {
        product = std::make_shared<ProductModel>(0, "gold");
        product->setModifications({UDModification::createUDModification<ResourceModel>(
            Resources::goldResourceName, "count", {.delta = goldInPlaceOfGift})});
    }
    manager->getUserDataManager()->applyUDModifications(product->applicableModifications());
    auto args = std::make_shared<GameEventsArgs>();
    args->setArg(productName, product->name());
    D::i<GameEventManager>()->notify(fgUpdateRewardEventName, args);
}

}
