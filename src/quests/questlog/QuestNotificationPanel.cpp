/*
 * Lays out cards for new quests in a row, and takes them away by time, on request or when a popup
 * opens. Cards that are shown stand in activeNotifications_, and a card leaves that list the
 * moment its departure begins, so the list also tells which cards may still be dismissed. News
 * that must wait for a talk is kept as one action, which a steplet runs once neither a talk nor a
 * popup is in the way. Timed hiding works through a queue of requests that a single steplet
 * watches.
 */
#include "quests/questlog/QuestNotificationPanel.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/scene/Time.h"
#include "quests/model/QuestController.h"
#include "quests/questlog/CustomQuestInfo.h"
#include "quests/questlog/QuestPopupButton.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(QuestNotificationPanel) {
    d.base<Scriptlet>();
    d.field("sideOffset", &QuestNotificationPanel::sideOffset);
    d.field("topOffset", &QuestNotificationPanel::topOffset);
    d.field("betweenOffset", &QuestNotificationPanel::betweenOffset);
    d.field("originalNotification", &QuestNotificationPanel::originalNotification);
    d.field("panel", &QuestNotificationPanel::panel);
    d.call("ShowNotificationForAllActive", &QuestNotificationPanel::showNotificationForAllActive);
}

void QuestNotificationPanel::onCreate() {
    SceneComponentProvider::registerComponent<QuestNotificationPanel>(this);
    if (auto popups = D::i<IPopupManager>())
        listen(popups->openPopupStarted, {this, &QuestNotificationPanel::onPopupOpens});
    if (auto talks = DialogueManager::instance())
        listen(talks->conversationEndedEvent, {this, &QuestNotificationPanel::onConversationEnded});
}

void QuestNotificationPanel::showNotification(const std::vector<std::string>& questNames, bool fromRight,
                                              float timeOut) {
    // The old cards leave the list before new ones are added, so a request made below can't take
    // in both.
    hideNotifications();
    if (!originalNotification)
        return DebugConsole::log("QuestNotificationPanel instantiate of null", LogType::Error);
    Vec2 corner = panel->rect().max(), card = originalNotification->widget->size();
    // The y is that of the card's middle. With the panel's upper edge at 540, an offset of 30 and
    // a card 100 high it is 540 - 30 - 50 = 460.
    float side = fromRight ? 1.f : -1.f, y = corner.y - float(topOffset) - card.y / 2;
    // Cards start just outside the edge. With the edge at 960, an offset of 40 and one card 300
    // wide, it goes from 960 + 150 = 1110 to 960 - 40 - 150 = 770. The left side only flips the
    // sign, which counts on a panel whose rect is centred on x = 0.
    float from = side * (corner.x + card.x / 2),
          to = side * (corner.x - float(sideOffset) - card.x * (float(questNames.size()) - 0.5f));
    for (auto& name : questNames) {
        add(name, {from, y, 0}, {to, y, 0});
        from += side * (card.x + float(betweenOffset));
        to += side * (card.x + float(betweenOffset));
    }
    // The default of -1 makes no request, so the cards stay until something else removes them.
    if (timeOut > 0) requestHide(timeOut);
}

void QuestNotificationPanel::showAfterTalk(const std::vector<std::string>& questNames, bool fromRight) {
    // The names are copied into the action, because it runs long after the caller's list may be
    // gone. A second call before then replaces the first.
    afterTalk_ = {this, [=, this] { showNotification(questNames, fromRight, timeToRead); }};
}

void QuestNotificationPanel::onConversationEnded(std::shared_ptr<IConversationController>) {
    hideNotifications();
    // One waiting steplet is enough: it reads afterTalk_ only at its end, and so shows what was
    // set last.
    if (afterTalk_ && !waiting_.isRunning()) waiting_ = startSteplet(showWhenFree());
}

Steplet QuestNotificationPanel::showWhenFree() {
    constexpr double untilFacesLeft = 0.5; // seconds
    auto popups = D::i<IPopupManager>();
    // The pause comes before the test, so at least half a second passes, and the test is repeated
    // at that pace while a talk or a popup is there.
    do co_yield Seconds{untilFacesLeft};
    while (DialogueManager::isConversationActive() || (popups && popups->isPopupOpenedOrOpening()));
    std::exchange(afterTalk_, {})();
}

// It covers them, and the list of tasks says the same.
void QuestNotificationPanel::onPopupOpens(const std::string& name) {
    // Requests may still hold these cards, but hide() passes over cards that are no longer in the
    // list.
    for (auto& item : std::exchange(activeNotifications_, {}))
        if (item) destroy(item->node());
    // Opening another popup keeps the news that waits, and showWhenFree then waits for that popup
    // too.
    if (name.starts_with("QuestLog/")) afterTalk_ = {};
}

void QuestNotificationPanel::add(const std::string& questName, Vec3 from, Vec3 to) {
    auto item = instantiate(originalNotification->node(), panel->node())->get<QuestNotificationItem>();
    activeNotifications_.push_back(item);
    auto quests = D::i<BaseQuestController>();
    auto quest = quests ? quests->getQuest(questName) : nullptr;
    auto model = quest ? quest->questModel.lock() : nullptr;
    if (model) {
        auto info = CustomQuestInfo::of(*model);
        item->show(info.title, info.loadPicture(), from, to);
    } else {
        // The card appears even so, with the error as its text and no icon.
        DebugConsole::log("Failed to get quest " + questName, LogType::Error);
        item->show("Failed to get quest " + questName, {}, from, to);
    }
}

void QuestNotificationPanel::showNotificationForAllActive() {
    constexpr float timeOut = 3;
    showNotification(D::i<QuestController>()->getAllQuests(int(QuestState::Active)), true, timeOut);
}

bool QuestNotificationPanel::isTelling() const {
    // Looks below the panel and not in activeNotifications_, because a card on its way out has
    // left the list but is still there to be seen.
    return afterTalk_ || panel->node()->inChildren<QuestNotificationItem>();
}

// A copy is passed, since hide() erases from activeNotifications_ while it walks through its
// argument.
void QuestNotificationPanel::hideNotifications() { hide(Items(activeNotifications_)); }

void QuestNotificationPanel::hide(const Items& items) {
    auto tasks = S::di<QuestPopupButton>();
    // Cards fly to the button only if it is active and its position, turned into the panel's
    // space, lies within the panel's rect.
    bool isSeen = tasks && tasks->node()->isActiveInTree() &&
                  panel->rect().contains(panel->node()->toLocal(tasks->node()->position()).xy());
    // The erase is also the test: a card that was dismissed before isn't found, so two requests
    // for the same card don't send it away twice.
    for (auto& item : items)
        if (item && std::erase(activeNotifications_, item))
            isSeen ? item->flyTo(*tasks->node()) : item->hide();
}

void QuestNotificationPanel::requestHide(float delay) { startSteplet(addRequest(delay)); }

Steplet QuestNotificationPanel::addRequest(float delay) {
    // The list is copied a frame later, so cards added after the call in the same frame are
    // included.
    co_yield nullptr;
    requests_.push_back({Time::now() + double(delay), activeNotifications_});
    // The steplet ends when its queue is empty, and so has to be started again for a later
    // request.
    if (!hidingSteplet_.isRunning()) hidingSteplet_ = startSteplet(hideByTime());
}

Steplet QuestNotificationPanel::hideByTime() {
    while (!requests_.empty()) {
        // A request made at 10 with a delay of 3 is due in the first look after 13. Those that are
        // due are carried out first and erased afterwards, as the erase would destroy their lists
        // of cards.
        for (auto& request : requests_)
            if (request.time < Time::now()) hide(request.notificationsToHide);
        std::erase_if(requests_, [](auto& request) { return request.time < Time::now(); });
        co_yield nullptr;
    }
}

}
