// Components that let somebody remark something: when they are used, or now and then by themselves.
#pragma once

#include "dialogue/database/Condition.h"
#include "dialogue/running/BarkController.h"
#include "dialogue/running/ConversationModel.h"
#include "engine/base/Random.h"

namespace game {

class BarkStarter : public Scriptlet {
public:
    std::string conversation; // its title; the first lines are the remarks
    Condition condition;
    Ref<SceneNode> conversant; // who speaks; none: its own node
    BarkOrder barkOrder = BarkOrder::Random;
    bool allowDuringConversations = false;
    bool once = false; // it goes after the first
    // The remarks that are possible at the first time stay the same: no condition is asked again.
    bool cacheBarkLines = false;

    // To somebody, who is also the one whom the condition looks at unless another one is named.
    void tryBark(Ref<SceneNode> target, Ref<SceneNode> interactor = {});

    static void describe(Describe<BarkStarter>&);

private:
    void barkCachedLine(const Ref<SceneNode>& barker, const Ref<SceneNode>& target);

    std::shared_ptr<BarkHistory> barkHistory_; // its place is kept for the next scene
    std::shared_ptr<parlivo::ConversationModel> model_;
    ConversationState::Responses cachedLines_;
};

class BarkTrigger : public BarkStarter {
public:
    Ref<SceneNode> target; // none: whoever uses it
    void onUse(Ref<SceneNode> user = {});
    static void describe(Describe<BarkTrigger>&);
};

class BarkOnIdle : public BarkStarter {
public:
    float minSeconds = 5, maxSeconds = 10;
    Ref<SceneNode> target;

    void onStart() override { startSteplet(barkLoop()); }
    static void describe(Describe<BarkOnIdle>&);

private:
    Steplet barkLoop();
};

// Uses a trigger once.
class RandomBarker : public Scriptlet {
public:
    float minDelta = 5, maxDelta = 10; // seconds
    Ref<BarkTrigger> trigger;

    void onStart() override { startSteplet(barkOnce()); }
    static void describe(Describe<RandomBarker>&);

private:
    Steplet barkOnce();
};

// Gives a trigger one of several conversations, "PhoneBark_1" and so on, but not the one before.
class RandomDialogueBarker : public Scriptlet {
public:
    int conversationCounts = 7; // the last one isn't taken
    std::string convPrefix = "PhoneBark_";

    void setUpRandomConv(Ref<BarkTrigger> trigger);
    static void describe(Describe<RandomDialogueBarker>&);
};

}
