// The tasks of the island, one after the other: each takes its stars, then a thing is built or changed, and once it stands
// the next task is open. It also answers how far the story has come.
//
// The stars and the paid task are one change of the player's data. What a task then sets off is compared with the things
// in every frame, so that one that was cut off anywhere goes on at the next start.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "lobby/world/objects/AbstractIsoStaticObject.h"
#include "story/dialogue/IQuestLog.h"
#include "story/dialogue/database/QuestModel.h"
#include "story/dialogue/database/StoryQuests.h"

namespace game {

class CameraController;

class StoryTasks : public Scriptlet, public virtual IQuestLog {
public:
    using Quest = StoryQuests::Quest;

    Ref<SceneNode> celebration; // a blueprint, for what is there at once

    const Quest* current() const;               // open, or being done; null when all is done
    const Quest* after() const;                 // comes next; null when there is none
    const Quest* before() const;                // was done last; null when there is none
    bool isPaid() const;                        // the current one
    bool canPay() const;                        // the stars suffice for the current one, which is open
    bool doIt();                                // false when it can't be done now
    Ref<AbstractIsoStaticObject> thing() const; // of the current one

    QuestState getQuestState(const std::string& questName) const override;
    std::optional<int> sortingNum(const std::string& questName) const override;

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<StoryTasks>&);

private:
    static std::shared_ptr<QuestModel> modelOf(const std::string& questName);
    static int codeOf(const Quest& quest);
    static void setCode(const Quest& quest, int code, UDModifications changes = {});
    int indexOfCurrent() const;
    bool stands(const Quest& quest) const;
    void begin(const Quest& quest);
    static Vec2 intoSight(const CameraController& camera, Vec3 place);
    Steplet finish(const Quest& quest);
    Steplet celebrate(Vec3 place) const;

    Ref<StoryQuests> story_;
    const Quest* begun_ = nullptr; // the last one since the scene was loaded
    bool isFinishing_ = false;
};

}
