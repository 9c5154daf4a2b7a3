// Tells of new quests: a card for each comes from a side of the screen, and they stand in a row at its upper edge. They fly to
// the button of the tasks when asked to.
#pragma once

#include "quests/questlog/QuestNotificationItem.h"

namespace game {

class IConversationController;

class QuestNotificationPanel : public Scriptlet {
public:
    int sideOffset = 40, topOffset = 30; // of the row, from the edges of the panel
    int betweenOffset = 20;
    Ref<QuestNotificationItem> originalNotification; // copied
    Ref<UiRect> panel;                               // as large as the screen

    // In place of those that are there. With a `timeOut` in seconds they go by themselves.
    void showNotification(const std::vector<std::string>& questNames, bool fromRight, float timeOut = -1);
    void showAfterTalk(const std::vector<std::string>& questNames,
                       bool fromRight); // so that it covers nobody
    void showNotificationForAllActive();
    void hideNotifications();
    bool isTelling() const;        // a card is there or will come
    void requestHide(float delay); // those that are there in the next frame, in game time

    const std::vector<Ref<QuestNotificationItem>>& activeNotifications() const {
        return activeNotifications_;
    }

    void onCreate() override;
    static void describe(Describe<QuestNotificationPanel>&);

private:
    static constexpr float timeToRead = 2; // seconds

    using Items = std::vector<Ref<QuestNotificationItem>>;
    struct HideRequest {
        double time;
        Items notificationsToHide;
    };

    void add(const std::string& questName, Vec3 from, Vec3 to);
    void hide(const Items& items);
    void onConversationEnded(std::shared_ptr<IConversationController>);
    void onPopupOpens(const std::string& name);
    Steplet showWhenFree();
    Steplet addRequest(float delay);
    Steplet hideByTime();

    Items activeNotifications_;
    Action<> afterTalk_;
    std::vector<HideRequest> requests_;
    Steplet hidingSteplet_, waiting_;
};

}
