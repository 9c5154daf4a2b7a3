/*
 * Lets characters speak single remarks out of a conversation. A trigger asks for one when it is
 * used, an idle loop after each random pause, and a random barker by using a trigger once; they
 * all end in tryBark. There the condition and settings are checked, the place in the list is taken
 * from the actor's table, a remark is started, and the place is written back.
 */
#include "dialogue/spare/BarkStarters.h"

#include "core/log/DebugConsole.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/lines/DialogueTime.h"
#include "dialogue/lines/OverrideActorName.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/device/Prefs.h"

namespace game {

DESCRIBE(BarkStarter) {
    d.base<Scriptlet>();
    d.field("conversation", &BarkStarter::conversation);
    d.field("condition", &BarkStarter::condition);
    d.field("conversant", &BarkStarter::conversant);
    d.field("barkOrder", &BarkStarter::barkOrder);
    d.field("allowDuringConversations", &BarkStarter::allowDuringConversations);
    d.field("once", &BarkStarter::once);
    d.field("cacheBarkLines", &BarkStarter::cacheBarkLines);
}
DESCRIBE_ENUM(BarkOrder, Random, Sequential, FirstValid);
DESCRIBE(BarkTrigger) {
    d.base<BarkStarter>();
    d.field("target", &BarkTrigger::target);
    d.call("OnUse", &BarkTrigger::onUse);
}
DESCRIBE(BarkOnIdle) {
    d.base<BarkStarter>();
    d.field("minSeconds", &BarkOnIdle::minSeconds);
    d.field("maxSeconds", &BarkOnIdle::maxSeconds);
    d.field("target", &BarkOnIdle::target);
}
DESCRIBE(RandomBarker) {
    d.base<Scriptlet>();
    d.field("minDelta", &RandomBarker::minDelta);
    d.field("maxDelta", &RandomBarker::maxDelta);
    d.field("trigger", &RandomBarker::trigger);
}
DESCRIBE(RandomDialogueBarker) {
    d.base<Scriptlet>();
    d.field("conversationCounts", &RandomDialogueBarker::conversationCounts);
    d.field("convPrefix", &RandomDialogueBarker::convPrefix);
}

namespace {

Random chance{1}; // its own, so that it changes no game

}

// An unmet condition ends this silently, while a blank title or a running conversation leaves a
// warning.
void BarkStarter::tryBark(Ref<SceneNode> target, Ref<SceneNode> interactor) {
    if (!condition.isTrue(interactor ? interactor : target)) return;
    auto refuse = [this](const char* why) {
        DebugConsole::log("Parlivo: Bark triggered on " + node()->name + ", but " + why, LogType::Warning);
    };
    if (conversation.empty()) return refuse("conversation name is blank.");
    if (!allowDuringConversations && DialogueManager::isConversationActive())
        return refuse("a conversation is already active.");
    auto barker = conversant ? conversant : node();
    std::string name = OverrideActorName::getActorName(barker);
    constexpr const char* indexField = "Bark Index";
    // The stored place is read at the first bark and then kept in memory. Starters with the same
    // actor name write to the same field, so the last one to bark decides what is stored.
    if (!barkHistory_)
        barkHistory_ = std::make_shared<BarkHistory>(BarkHistory{
            barkOrder,
            DialogueLua::getTableField(DialogueLua::actorTable, name, indexField).asInt(),
        });
    if (cacheBarkLines)
        barkCachedLine(barker, target);
    else
        DialogueManager::bark(conversation, barker, target, barkHistory_);
    DialogueLua::setTableField(DialogueLua::actorTable, name, indexField, barkHistory_->index);
    if (once) destroy(this);
}

// The model and its lines are built once, for the barker, target and title of the first call; a
// later change of these doesn't alter the list. If nothing was possible then, the list stays empty
// and each call ends in the warning.
void BarkStarter::barkCachedLine(const Ref<SceneNode>& barker, const Ref<SceneNode>& target) {
    if (!model_) {
        model_ = std::make_shared<parlivo::ConversationModel>(
            DialogueDatabaseController::instance()->masterDatabase(), conversation, -1, barker, target);
        if (auto first = model_->firstState())
            cachedLines_ = first->hasNPCResponse() ? first->npcResponses : first->pcResponses;
    }
    if (cachedLines_.empty())
        return DebugConsole::log("Parlivo: Bark: '" + conversation + "' has no valid bark lines",
                                 LogType::Warning);
    // The empty list has to be ruled out first, since the index must lie within it.
    size_t next = size_t(barkHistory_->getNextIndex(int(cachedLines_.size())));
    auto subtitle = model_->getSubtitle(cachedLines_[next]->destinationEntry);
    DialogueManager::instance()->startSteplet(BarkController::bark(subtitle, barker, target));
}

void BarkTrigger::onUse(Ref<SceneNode> user) {
    if (isActive()) tryBark(target ? target : user, user);
}

// A turn that falls into a conversation or a pause is dropped, not made up for: the next wait
// starts anew. This holds even with allowDuringConversations.
Steplet BarkOnIdle::barkLoop() {
    while (true) {
        co_yield Seconds{chance.range(double(minSeconds), double(maxSeconds))};
        if (!DialogueManager::isConversationActive() && !DialogueTime::isPaused()) tryBark(target);
    }
}

Steplet RandomBarker::barkOnce() {
    co_yield Seconds{chance.range(double(minDelta), double(maxDelta))};
    trigger->onUse();
}

// The last choice is kept in the preferences under "Last_" and the prefix. Ten draws at most keep
// the loop from hanging when there is no other choice: with a count of 2 only "PhoneBark_1" can
// come, so it is repeated after the tenth.
void RandomDialogueBarker::setUpRandomConv(Ref<BarkTrigger> trigger) {
    std::string key = "Last_" + convPrefix, last = Prefs::getText(key), next;
    for (int tries = 0; tries < 10 && (next.empty() || next == last); ++tries)
        next = convPrefix + std::to_string(chance.range(1, conversationCounts));
    trigger->conversation = next;
    Prefs::setText(key, next);
}

}
