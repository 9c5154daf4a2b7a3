/*
 * Shows the tracked quests as lines of text under a container. An update throws all lines away and
 * builds them anew from the quest log, so no line has to be matched with its quest. Updates come
 * half a second after the start and on three named calls, and the end of a conversation is
 * listened for as well. Without a container or a template there are warnings in the log, and no
 * lines are made.
 */
#include "quests/spare/VexelUIQuestTracker.h"

#include "core/log/DebugConsole.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/lines/FormattedText.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(VexelUIQuestTrackTemplate) {
    d.base<Scriptlet>();
    d.field("description", &VexelUIQuestTrackTemplate::description);
    d.field("entryDescription", &VexelUIQuestTrackTemplate::entryDescription);
}
DESCRIBE(VexelUIQuestTracker) {
    d.base<Scriptlet>();
    d.field("container", &VexelUIQuestTracker::container);
    d.field("questTrackTemplate", &VexelUIQuestTracker::questTrackTemplate);
    d.field("showActiveQuests", &VexelUIQuestTracker::showActiveQuests);
    d.field("showCompletedQuests", &VexelUIQuestTracker::showCompletedQuests);
    d.field("showCompletedEntryText", &VexelUIQuestTracker::showCompletedEntryText);
    d.field("questDescriptionSource", &VexelUIQuestTracker::questDescriptionSource);
    // All three names lead to the same full rebuild, which needs no word of what has changed.
    for (auto news : {"OnQuestTrackingEnabled", "OnQuestTrackingDisabled", "UpdateTracker"})
        d.call(news, &VexelUIQuestTracker::updateTracker);
}

void VexelUIQuestTracker::onStart() {
    constexpr double delay = 0.5; // seconds
    auto warn = [this](const char* what) {
        DebugConsole::log("Parlivo: " + node()->name + what, LogType::Warning);
    };
    if (!container) warn(" Container is unassigned");
    // The template is itself a node, so it is hidden here, and addLine switches its copies on.
    if (questTrackTemplate)
        questTrackTemplate->node()->setActive(false);
    else
        warn(" Quest Track Template is unassigned");
    listen(DialogueManager::instance()->conversationEndedEvent,
           {this, &VexelUIQuestTracker::onConversationEnded});
    Tween::call(node(), delay, {this, &VexelUIQuestTracker::updateTracker}).realTime();
}

void VexelUIQuestTracker::updateTracker() {
    // The member is emptied before the first node is destroyed, so it holds no dead nodes while
    // the new lines are added.
    for (auto& item : std::exchange(instantiatedItems_, {})) destroy(item);
    // The states are used as bits. With showActiveQuests alone the mask has just the bit of
    // Active; showCompletedQuests adds those of Success and Failure, so failed quests count as
    // completed here.
    int mask = (showActiveQuests ? int(QuestState::Active) : 0) |
               (showCompletedQuests ? int(QuestState::Success) | int(QuestState::Failure) : 0);
    for (auto& quest : QuestLog::getAllQuests(mask))
        if (QuestLog::isQuestTrackingEnabled(quest)) addLine(quest);
}

void VexelUIQuestTracker::addLine(const std::string& questName) {
    if (!container || !questTrackTemplate) return;
    auto line = instantiate(questTrackTemplate->node(), container)->get<VexelUIQuestTrackTemplate>();
    // Noted at once, as the next update finds the lines to destroy through this list.
    instantiatedItems_.push_back(line->node());
    std::string heading = questDescriptionSource == QuestDescriptionSource::Title
                              ? QuestLog::getQuestTitle(questName)
                              : QuestLog::getQuestDescription(questName);
    line->node()->setActive(true);
    // The node gets the finished text as its name too. The description has to be set in the
    // template, while the text for entries may be absent.
    line->description->text = line->node()->name = FormattedText::fillIn(heading);
    if (!line->entryDescription) return;
    line->entryDescription->text = entriesOf(questName);
    // A quest without entries yields an empty text, and its node is then hidden.
    line->entryDescription->node()->setActive(!line->entryDescription->text.empty());
}

std::string VexelUIQuestTracker::entriesOf(const std::string& questName) const {
    std::vector<std::string> entries;
    // Entries are numbered from 1, and the count itself is included.
    for (int number = 1; number <= QuestLog::getQuestEntryCount(questName); ++number) {
        QuestState state = QuestLog::getQuestEntryState(questName, number);
        std::string text = QuestLog::getQuestEntry(questName, number);
        bool isOver = state == QuestState::Success || state == QuestState::Failure;
        if (isOver && showCompletedEntryText) {
            // An entry that is over may have a text of its own for that outcome. For entry 2 the
            // field's name is "Entry 2 " followed by the word for its state; if the field is
            // empty, the usual text stays.
            std::string own = DialogueLua::getQuestField(questName, "Entry " + Text::toText(number) + " " +
                                                                        QuestLog::stateToString(state))
                                  .asString();
            if (!own.empty()) text = own;
        }
        // What hasn't been assigned yet, or was abandoned, must not show its words.
        if (state == QuestState::Unassigned || state == QuestState::Abandoned) text = "";
        entries.push_back(FormattedText::fillIn(text));
    }
    return Text::join(entries, "\n");
}

}
