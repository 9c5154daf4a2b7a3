// The island as the stage of conversations, with its people.
#pragma once

#include "dialogue/ports/IConversationStage.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

class IslandStage : public Scriptlet, public virtual IConversationStage {
public:
    [[nodiscard]] Lock forbidCameraControl() override;
    Ref<SceneNode> barkPosition(const std::string& characterName, bool isLeft) const override;
    std::vector<Rect> faces() const override;
    [[nodiscard]] Lock showGold() override;
    bool isTrue(const std::string& condition, const std::string& fromInfo) const override;

    void onCreate() override;
    static void describe(Describe<IslandStage>&);

private:
    // Null if there is no field, nobody bears the name, or the node of the one found is inactive.
    static Ref<IsoAlive> findPerson(const std::string& name); // who is there

    // showGold hands out locks on this; its changed event, wired in onCreate, drives the gold
    // sign.
    Lockable gold_;
};

}
