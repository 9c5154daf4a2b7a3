// A card that tells of a new quest. It slides in, and away again.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "ui/tweens/PropertyTweeners.h"

namespace game {

class QuestNotificationItem : public Scriptlet {
public:
    Ref<Label> nameLabel;
    Ref<Image> iconTexture;
    Ref<UiRect> widget; // as large as the card
    Ref<TweenPosition> tweener;
    std::string soundEvent = "QuestNotification";

    void show(const std::string& questName, const Ref<Sprite>& questIcon, Vec3 from, Vec3 to);
    // It is destroyed then.
    void hide();
    void flyTo(const SceneNode& place);

    static void describe(Describe<QuestNotificationItem>&);
};

}
