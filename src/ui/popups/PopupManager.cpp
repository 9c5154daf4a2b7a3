/*
 * Queues popup requests and opens them one at a time in a coroutine, keeping the open ones on a
 * stack. A request moves from requests_ to current_, and from there put() places its popup on the
 * stack or fail() reports it as aborted. Closing takes the popup off the stack at once, while
 * living_ counts it until its node is destroyed, which is when game time may run again. A scene
 * change raises run_, so that routines of the former scene can tell that they are outdated.
 */
#include "ui/popups/PopupManager.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneManagerExtended.h"
#include "core/steplets/TimeUtils.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "ui/Events.h"

namespace game {

DESCRIBE(PopupManager) {
    d.base<Scriptlet>();
    d.field("popupFactory", &PopupManager::popupFactory);
    d.field("popupParent", &PopupManager::popupParent_);
    d.field("blackout", &PopupManager::blackout);
    d.field("invisibleLocker", &PopupManager::invisibleLocker);
    d.field("visibleLocker", &PopupManager::visibleLocker);
    d.field("popupReplaceDelay", &PopupManager::popupReplaceDelay);
}

void PopupManager::onCreate() {
    Singleton::onCreate();
    ComponentProvider::registerComponent<IUILocker>(this);
    ComponentProvider::registerComponent<IPopupParentProvider>(this);
    ComponentProvider::registerComponent<IPopupManager>(this);
    SceneManagerExtended::sceneLoadStarted.add({this, &PopupManager::onSceneLoadStarted});
}

bool PopupManager::isPopupOpened(const std::string& name) const {
    // Requests still waiting in requests_ don't count.
    return (current_ && current_->name == name) || std::ranges::count(stack_, name, &Entry::name);
}

bool PopupManager::isPopupActive(const std::string& name) const {
    // While a popup is being opened, it is the active one, and the top of the stack isn't.
    return current_ ? current_->name == name : !stack_.empty() && stack_.back().name == name;
}

void PopupManager::registerPopup(const std::string& name, Ref<AbstractPopupFactory> factory) {
    factories_[name] = std::move(factory);
}

void PopupManager::openPopup(const std::string& name, PopupRequest request) {
    // Refused only during another opening. At other times a name on the stack is queued like the
    // rest, and work() brings that popup to the top.
    if (current_ && isPopupOpened(name)) return request.aborted(name);
    requests_.push_back({name, std::move(request)});
    // A routine already at work finds the new request in its loop; a second one would compete for
    // current_.
    if (std::exchange(isWorking_, true)) return;
    startSteplet(work(++run_));
}

PurchasingAvailability PopupManager::tryOpenShopPopup(const std::string& name, PopupRequest request,
                                                      bool showInfoPopupOnFailure) {
    notify(ShopPopupTried{name});
    auto store = D::i<IPurchasing>();
    auto availability =
        store ? store->isPurchasingAvailable() : PurchasingAvailability{"billingManager is null"};
    if (availability) {
        // A shop covers the popup below, whatever the caller asked for.
        request.hidePreviousPopup = true;
        openPopup(name, std::move(request));
        return availability;
    }
    // The exact reason goes into the event; the player gets the general text of outOfReach().
    notify(ShopPopupRefused{{name}, availability.reason});
    if (showInfoPopupOnFailure)
        openPopup(messagePopupName, {.opened = [](const Ref<Popup>& popup) {
                      popup->objectiveInit({IPurchasing::outOfReach()});
                  }});
    return availability;
}

Ref<SceneNode> PopupManager::popupParent() const {
    if (popupParent_ || otherParents_.empty()) return popupParent_;
    return otherParents_.front();
}

Steplet PopupManager::work(int run) {
    while (run == run_ && !requests_.empty()) {
        current_ = std::move(requests_.front());
        requests_.pop_front();
        auto open = std::ranges::find(stack_, current_->name, &Entry::name);
        // A popup already on the stack is raised again instead of being created twice.
        Steplet opening = open == stack_.end() ? create(run) : reopen(open->popup);
        try {
            co_yield opening;
        } catch (const std::exception& error) {
            DebugConsole::log(error);
            // Does nothing if put() has already taken current_, so the caller isn't told both
            // opened and aborted.
            if (run == run_) fail();
        }
    }
    if (run == run_) isWorking_ = false;
}

Steplet PopupManager::create(int run) {
    // A copy, because current_ may be emptied while the routine waits below.
    std::string name = current_->name;
    bool covers = !stack_.empty() && current_->request.hidePreviousPopup;
    if (covers) stack_.back().popup->pause();
    openPopupStarted.raise(name);
    Lock waiting = lockGui(); // nobody presses a button twice
    for (auto& awaitable : std::exchange(openAwaitables_, {}))
        if (awaitable) co_yield awaitable->execute();

    auto& own = factories_[name];
    // Falls back to the common factory when none is registered for the name or the registered one
    // is gone.
    Ref<AbstractPopupFactory> factory = own ? own : popupFactory;
    // Taken before `waiting` is released, so there is no moment without a lock. It is shared
    // because three handlers can release it: the popup's show, hide or pause, whichever comes
    // first.
    auto screen = std::make_shared<Lock>(lockGui(!factory->showGuiLocker(name)));
    waiting.release();
    updateBlackout(true);
    AbstractPopupFactory::Created created{
        this, [this, screen](const Ref<Popup>& popup) { onCreated(popup, screen); }};
    co_yield factory->createPopup(name, popupParent(), created, covers ? popupReplaceDelay : 0);
    // If the popup was created, current_ is already empty and this has no effect.
    if (run == run_) fail(); // when the factory said nothing
}

void PopupManager::onCreated(Ref<Popup> popup, std::shared_ptr<Lock> screen) {
    if (!popup) return fail();
    Action<Ref<Popup>> unlock{this, [screen] { screen->release(); }};
    popup->showPopupEventHandler.add(unlock);
    popup->hidePopupEventHandler.add(unlock);
    popup->pausePopupEventHandler.add(unlock);
    // Matched by the decrease in onDestroyed(); game time depends on this count.
    ++living_;
    popup->destroyedEvent.add({this, &PopupManager::onDestroyed});
    openingPopup.raise(popup);
    popup->node()->setActive(true);
    put(popup);
}

Steplet PopupManager::reopen(Ref<Popup> popup) {
    auto entry = std::ranges::find(stack_, popup, &Entry::popup);
    // If the popup is already on top, it isn't paused and put() won't resume it.
    if (stack_.back().popup != popup) stack_.back().popup->pause();
    // Moves the entry to the end and keeps the order of the others: A B C with A reopened becomes
    // B C A.
    std::rotate(entry, entry + 1, stack_.end());
    if (stack_.size() > 1) co_yield RealSeconds{popupReplaceDelay};
    // It may have been closed or destroyed during the wait.
    if (popup && popup->currentPopupState() != PopupState::Closed)
        put(popup);
    else
        fail();
}

void PopupManager::fail() {
    if (!current_) return;
    // current_ is emptied first, since runTimeIfFree() needs it empty and the aborted callback may
    // ask for another popup.
    auto asked = std::move(*std::exchange(current_, {}));
    updateBlackout(false);
    if (!stack_.empty()) stack_.back().popup->resume();
    runTimeIfFree();
    openPopupFailed.raise(asked.name);
    guarded([&] { asked.request.aborted(asked.name); });
}

// On top of the stack, where the one that asked for it gets it.
void PopupManager::put(Ref<Popup> popup) {
    auto asked = std::move(*std::exchange(current_, {}));
    // One hold serves all popups; a second popup finds it already taken.
    if (!time_) time_ = Time::hold(0);
    // A reopened popup still has its old entry, which gives way to one with the new open time.
    std::erase_if(stack_, [&](const Entry& entry) { return entry.popup == popup; });
    stack_.push_back({asked.name, popup, TimeUtils::getUnixTimeStamp()});
    auto& context = asked.request.context;
    notify(PopupOpened{{Type::of(*popup).name(), asked.name},
                       std::to_string(activePopupOpenTime()),
                       context.empty() ? std::nullopt : std::optional(context)});
    setPopupEventHandler.raise(popup);
    updateBlackout(false);
    // True for a reopened popup that was covered; a new one is still Created and shows itself in
    // onStart.
    if (popup->currentPopupState() == PopupState::Paused) popup->resume();
    // Added before `opened` is called, so a popup closed within that callback still reports it.
    // After a reopening, the earlier caller's `closed` stays attached as well.
    popup->hidePopupEventHandler.add(asked.request.closed);
    guarded([&] { asked.request.opened(popup); });
}

void PopupManager::closePopup(Ref<Popup> popup, bool isOpenNewPopup) {
    auto entry = std::ranges::find(stack_, popup, &Entry::popup);
    // A second close of the same popup ends here, as its entry is gone.
    if (!popup || entry == stack_.end()) return;
    bool wasOnTop = entry == stack_.end() - 1;
    // Copied because erasing the entry ends the life of its name.
    std::string name = entry->name;
    stack_.erase(entry);
    double darkness = popup->preHideDelay();
    popup->hide(false);
    notify(PopupClosed{{Type::of(*popup).name(), name}});
    std::erase_if(stack_, [](const Entry& entry) { return !entry.popup; });
    // Closing a popup below the top leaves the top alone. With isOpenNewPopup the next one stays
    // paused for the popup to come.
    if (wasOnTop && !stack_.empty() && !isOpenNewPopup) startSteplet(resumeTop());
    if (stack_.empty()) closePopupStarted.raise();
    // With a delay of 0.5 the darkness stays half a second longer, counted in real time because
    // game time is held.
    if (darkness > 0)
        Tween::call(node(), darkness, {this, [=, this] { updateBlackout(isOpenNewPopup); }}).realTime();
    else
        updateBlackout(isOpenNewPopup);
}

void PopupManager::closeActivePopup(bool isOpenNewPopup, bool isCloseButton) {
    // Asks the popup itself, which can refuse through isReadyToClose().
    if (auto popup = activePopup()) popup->closePopup(isOpenNewPopup, isCloseButton);
}

Steplet PopupManager::resumeTop() {
    Lock screen = lockGui();
    co_yield RealSeconds{popupReplaceDelay};
    auto popup = activePopup(); // maybe another one that has come meanwhile
    // If an opening has begun during the wait, the popup stays paused; that opening decides what
    // comes on top.
    if (popup && !current_ && popup->currentPopupState() == PopupState::Paused) popup->resume();
}

void PopupManager::onDestroyed(Ref<Popup> popup) {
    // Also covers a popup whose node ended without closePopup().
    std::erase_if(stack_, [&](const Entry& entry) { return entry.popup == popup; });
    --living_;
    popupClosed.raise(popup);
    runTimeIfFree();
}

void PopupManager::runTimeIfFree() {
    if (!living_ && !current_) time_.release();
}

void PopupManager::onSceneLoadStarted() {
    // Stops the opening routine at any of its waits, so everything it left behind is reset below.
    stopAllSteplets();
    ++run_;
    isWorking_ = false;
    auto requests = std::exchange(requests_, {});
    // The interrupted opening goes first, which keeps the aborted calls in the order of asking.
    if (current_) requests.push_front(std::move(*std::exchange(current_, {})));
    // Walks over a copy from the top down, because entries are erased from stack_ on the way.
    for (Entry& entry : std::vector(stack_.rbegin(), stack_.rend())) {
        if (!entry.popup || !entry.popup->closeOnSceneChanged()) continue;
        std::erase_if(stack_, [&](const Entry& one) { return one.popup == entry.popup; });
        entry.popup->hide(true);
        notify(PopupClosed{{Type::of(*entry.popup).name(), entry.name}});
        destroy(entry.popup->node());
    }
    updateBlackout(false);
    runTimeIfFree();
    // Called last, when queue and stack are settled, so a callback can ask for a popup again.
    for (Asked& asked : requests) guarded([&] { asked.request.aborted(asked.name); });
}

// The darkness lies directly under the popup on top.
void PopupManager::updateBlackout(bool isOpening) {
    if (!blackout) return;
    auto top = activePopup();
    // While one is opening, darkness stays even with an empty stack or a top popup that wants
    // none.
    if ((!top || !top->isBlackout) && !isOpening) return darkness_.release();
    if (top) {
        int place = top->node()->siblingIndex();
        // Coming from below, the sheet leaves a gap that moves the popup down by one. From 1 with
        // the popup at 4 it goes to 3; from 6 it goes to 4 and pushes the popup to 5.
        blackout->node()->setSiblingIndex(blackout->node()->siblingIndex() < place ? place - 1 : place);
    }
    if (!darkness_) darkness_ = blackout->show();
}

Lock PopupManager::lockGui(bool isInvisibleLocker) {
    auto& locker = isInvisibleLocker ? invisibleLocker : visibleLocker;
    // Without a sheet an empty lock is returned, so callers need no check.
    return locker ? locker->show() : Lock();
}

}
