// What a conversation needs of the island that it happens on. Without one it is played before a plain background.
#pragma once

#include "core/game.h"
#include "engine/base/Lock.h"
#include "engine/base/Rect.h"
#include "engine/scene/SceneNode.h"

namespace game {

class IConversationStage {
public:
    virtual ~IConversationStage() = default;

    [[nodiscard]] virtual Lock forbidCameraControl() = 0; // to the player
    // Where the bubble of that person is anchored, at their left or right; absent when they aren't there.
    virtual Ref<SceneNode> barkPosition(const std::string& characterName, bool isLeft) const = 0;
    virtual std::vector<Rect> faces() const = 0; // of all who are there, in the world
    // The gold counter comes into view, as long as the token lives.
    [[nodiscard]] virtual Lock showGold() = 0;
    // What a line asks of the stage, such as "IsCharacterEnabled(captain)". An empty text is true.
    virtual bool isTrue(const std::string& condition, const std::string& fromInfo) const = 0;
};

}
