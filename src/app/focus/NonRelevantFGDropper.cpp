/*
 * Takes a player of an ended focus group through an offer, a request to the server and a wipe of
 * the device, one routine handing over to the next. check() runs at the start and chooses the
 * entry by the notes in Prefs: a gift note goes on at startAnew(), a wish note at askServer(), and
 * with neither the offer may open. A note is saved before the step that relies on it, so a
 * broken-off run is taken up at the next start. Sending of the player's changes is held while the
 * old progress could still reach the server.
 */
#include "app/focus/NonRelevantFGDropper.h"

#include "app/focus/DropProgressPopup.h"
#include "app/focus/FocusGroupController.h"
#include "app/focus/QuietMoment.h"
#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/Events.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/entities/Resources.h"
#include "data/prefs/ServerSidePrefs.h"
#include "data/products/ProductModel.h"
#include "data/profile/UserProfileController.h"
#include "data/resources/ResourceModel.h"
#include "data/wipe/Wipe.h"
#include "engine/base/Awaited.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Time.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/claims/Claims.h"
#include "level/session/IGameSceneLoader.h"
#include "net/CommonFocusGroupsServerApi.h"
#include "ui/popups/IPopupManager.h"
#include "ui/popups/QuestionPopupInvoker.h"

namespace game {

namespace {

// Notes of the device. A fresh start goes from one to the next.
constexpr const char* wishKey = "freshStartWish"; // its gift; the server has yet to agree
constexpr const char* giftKey = "freshStartGift"; // the gift; it isn't complete
constexpr const char* hadKey = "freshStartHad";   // nothing more is due; the new group may come later

// The ids are compared as text. One that isn't listed, such as the new group's "28", gets no
// offer.
bool isNonRelevant(const std::string& focusGroup) {
    static const std::set<std::string> groups{"1",  "3",  "7",  "10", "14", "15", "16",
                                              "17", "18", "19", "20", "21", "22", "25"};
    return groups.contains(focusGroup);
}

}

// A limit belongs to the higher pack: 0 gives kit_pack_2, 14.99 gives kit_pack_4, 15 gives
// kit_pack_5 and 50 gives kit_pack_6.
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
    Lock silence; // what is to be forgotten isn't sent any more
    // Held before the first wait, since changes could otherwise go out while the profile is still
    // loading.
    if (Prefs::has(wishKey) || Prefs::has(giftKey)) silence = Player::data()->holdSending();
    while (!UserProfileController::profile().modelLoaded()) co_yield nullptr;
    co_yield QuietMoment();
    // The gift note is looked at first: it means that the server has agreed already and needn't be
    // asked again.
    if (Prefs::has(giftKey))
        co_yield startAnew();
    else if (Prefs::has(wishKey))
        co_yield askServer(false);
    else if (isNonRelevant(UserProfileController::profile().focusGroupId()) && !Prefs::has(hadKey))
        offer();
}

void NonRelevantFGDropper::offer() {
    // The gift is settled here and captured by value, so the one that the popup shows is the one
    // that accept() notes.
    std::string gift = getVariativeRewardProduct(UserProfileController::profile().amountMoneySpentUsd());
    D::i<IPopupManager>()->openPopup(
        popupResource,
        {.opened = {this, [=, this](const Ref<Popup>& popup) {
                        popup->objectiveInit({gift, std::string(unlimLivesReward)});
                        popup.as<DropProgressPopup>()->onAccepted = {
                            this, [=, this] { StepletRunner::immortalInstance()->runSteplet(accept(gift)); }};
                    }}});
}

Steplet NonRelevantFGDropper::accept(std::string gift) {
    auto session = serverApi<IAuthorizationServerApi>();
    // Nothing is noted yet, so turning back here costs nothing, and the next start makes the offer
    // again.
    if (!session || session->currentSessionState() != SessionState::Opened) {
        co_yield tell("network_error");
        co_return;
    }
    // Saved before the server is asked. Should the program end after the server has forgotten the
    // progress, check() finds the wish and asks again.
    Prefs::setText(wishKey, gift);
    Prefs::save();
    co_yield nullptr; // it is on the disk
    co_yield askServer(true);
}

// Until there is an answer: the server may have forgotten the progress although none came.
Steplet NonRelevantFGDropper::askServer(bool isPlayerWaiting) {
    auto userData = Player::data();
    Lock silence = userData->holdSending(); // the server would have the old progress again
    auto session = serverApi<IAuthorizationServerApi>();
    auto api = serverApi<CommonFocusGroupsServerApi>();
    if (!api) co_return; // the next start may have one
    struct Answer {
        bool isHere = false;
        std::optional<bool> agrees;
    };
    // Shared with the callback, which may come when this routine is no longer there to own it.
    auto answer = std::make_shared<Answer>();
    for (;;) {
        Lock screen;
        if (isPlayerWaiting) screen = D::i<IUILocker>()->lockGui(false);
        // One limit for both waits of a round: when the sending takes 4 of the 10 seconds, 6 are
        // left for the answer before the player is told.
        double end = Time::real() + patience;
        while (userData->isSending() && Time::real() < end) co_yield nullptr;
        if (!userData->isSending() && session->currentSessionState() == SessionState::Opened) {
            *answer = {};
            api->changeFG(
                [answer](std::optional<bool> agrees) {
                    *answer = {true, agrees};
                },
                newFGId, UserProfileController::profile().focusGroupId());
            // There is no end to this wait, so a second request never goes out while the first is
            // open. Past the limit the player just gets the screen back and one notice;
            // std::exchange sees to it that the notice isn't repeated.
            while (!answer->isHere) {
                co_yield nullptr;
                if (Time::real() < end || !std::exchange(isPlayerWaiting, false)) continue;
                screen.release();
                co_yield tell("fresh_start_later");
            }
            // Yes and no both end the loop. An empty value means that the server's decision isn't
            // known, and the round is repeated after the pause.
            if (answer->agrees) break;
        }
        screen.release();
        if (std::exchange(isPlayerWaiting, false)) co_yield tell("fresh_start_later");
        co_yield RealSeconds{retryInterval};
    }
    bool agrees = *answer->agrees;
    // The gift note is set before the wish goes, and one save covers both, so an agreed start
    // always leaves a note. After a no neither is left, and the offer can come again at the next
    // start.
    if (agrees) Prefs::setText(giftKey, Prefs::getText(wishKey));
    Prefs::remove(wishKey);
    Prefs::save();
    co_yield QuietMoment();
    co_yield agrees ? startAnew() : tell("network_error");
}

Steplet NonRelevantFGDropper::tell(std::string text) {
    auto notice = D::i<QuestionPopupInvoker>()->localizedAsk({text, "close"});
    co_yield notice.steplet();
}

// May be done twice: the gifts come on top of nothing. The group follows when the server can be reached.
Steplet NonRelevantFGDropper::startAnew() {
    Lock screen = D::i<IUILocker>()->lockGui(false);
    auto userData = Player::data();
    Lock silence = userData->holdSending();
    userData->resetLocalProgress();
    // The gift note has to outlive the wipe: it is read for the reward below, and a restart needs
    // it to come back here.
    Wipe::run({.settings = {giftKey, "DeviceID", "TermsPrefKey", "Language", "music", "sound", "vibro",
                            "NotificationsOn", "parameters.json_version", "gems.sqlite_version",
                            "adaptivity_lvls.sqlite_version", ServerSidePrefs::leftBehindKey,
                            PurchaseJournal::begunKey},
               .files = {"*.sqlite", "ud.json*", "userprofile.json*", "parameters*", "karma.json", "bundles",
                         "device_id", "toy_store.json", "log*.txt", "this_run", "saves"}});
    // ModulesController passes over news with isBegunAnew, so the lobby isn't reopened by it in
    // the middle of this; loadLobby() at the end does that.
    notify(ProgressReceived{.isAnother = true, .isBegunAnew = true});
    silence.release();

    UserProfileController::profile().setQuestFocusGroupChangeAllowed(true);
    UserProfileController::profile().saveUserProfile();
    D::i<FocusGroupController>()->switchFocusGroup(newFGId);

    giveReward(Prefs::getText(giftKey));
    giveReward(unlimLivesReward);
    Awaited<> saving;
    userData->whenSaved(saving);
    // The note may go only when the gifts are saved. If the program ends earlier, the next start
    // repeats everything from the reset on.
    co_yield saving;
    Prefs::remove(giftKey);
    Prefs::setInt(hadKey, 1);
    Prefs::save();
    screen.release();
    D::i<IGameSceneLoader>()->loadLobby();
}

void NonRelevantFGDropper::giveReward(const std::string& productName) {
    auto manager = D::i<AbstractGEManager>();
    auto product = manager->getModelManager()->getModel<ProductModel>(productName);
    // A gift that the catalogue doesn't know becomes 500 gold, so the player doesn't go without.
    if (!product) {
        product = std::make_shared<ProductModel>(0, "gold");
        product->setModifications({UDModification::createUDModification<ResourceModel>(
            Resources::goldResourceName, "count", {.delta = goldInPlaceOfGift})});
    }
    Claims::pay(*product->asGift());
    auto args = std::make_shared<GameEventsArgs>();
    // The key is the name that was asked for, the value the product that was given; they differ
    // when gold has taken its place.
    args->setArg(productName, product->name());
    D::i<GameEventManager>()->notify(fgUpdateRewardEventName, args);
}

}
