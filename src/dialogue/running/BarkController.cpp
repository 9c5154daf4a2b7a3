/*
 * Plays single remarks as routines that run over several frames. The first routine picks one of
 * the responses to a conversation's opening state and passes its subtitle to the second. That one
 * sends the start messages, shows the bubble, runs the line's sequence, waits for both and sends
 * the end message. A history given by the caller carries the position from one remark to the next.
 */
#include "dialogue/running/BarkController.h"

#include "core/log/DebugConsole.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/running/ConversationModel.h"
#include "dialogue/running/ParlivoController.h"
#include "dialogue/sequencer/Sequencer.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace game {

// Needs at least one entry, since the index is taken modulo their number.
int BarkHistory::getNextIndex(int numEntries) {
    static Random chance{1}; // its own, so that it changes no game
    if (order == BarkOrder::Random) return chance.range(0, numEntries);
    // The modulo also brings an index left from a longer list into range: 5 with three entries
    // returns 2 and stores 0.
    int next = index % numEntries;
    index = (next + 1) % numEntries;
    return next;
}

Steplet BarkController::bark(std::string conversationTitle, Ref<SceneNode> speaker, Ref<SceneNode> listener,
                             std::shared_ptr<BarkHistory> history) {
    auto refuse = [&](const char* why) {
        DebugConsole::log(Text::format("Parlivo: Bark (speaker={0}, listener={1}): '{2}' {3}",
                                       speaker ? speaker->name : "", listener ? listener->name : "",
                                       conversationTitle, why),
                          LogType::Warning);
    };
    if (conversationTitle.empty()) {
        refuse("conversation title is blank");
        co_return;
    }
    if (!speaker) {
        refuse("speaker is null");
        co_return;
    }
    parlivo::ConversationModel model(DialogueDatabaseController::instance()->masterDatabase(),
                                     conversationTitle, -1, speaker, listener);
    // The opening state isn't spoken itself; its responses are the remarks to choose from.
    auto first = model.hasValidEntry() ? model.firstState() : nullptr;
    if (!first || !first->hasAnyResponses()) {
        refuse("has no valid bark at this time");
        co_return;
    }
    // NPC lines take precedence; the player's are used only when there are none. The reference
    // points into `first`, which must outlive it.
    auto& remarks = first->hasNPCResponse() ? first->npcResponses : first->pcResponses;
    // Without a history this fresh one serves, whose order is Random, so nothing needs to be
    // remembered.
    BarkHistory byChance;
    BarkHistory& order = history ? *history : byChance;
    size_t index = order.order == BarkOrder::FirstValid ? 0 : size_t(order.getNextIndex(int(remarks.size())));
    auto state = model.getState(remarks[index]->destinationEntry);
    // For an NPC's line the two roles are exchanged, so that the one who barks counts as the
    // speaker.
    if (first->hasNPCResponse()) std::swap(state->subtitle->speakerInfo, state->subtitle->listenerInfo);
    co_yield bark(state->subtitle, speaker, listener);
}

Steplet BarkController::bark(std::shared_ptr<Subtitle> subtitle, Ref<SceneNode> speaker,
                             Ref<SceneNode> listener, bool skipSequence) {
    if (!subtitle || !speaker) co_return;
    // Both nodes are tested at each call, because the last one comes after frames of waiting.
    // Whoever talks to themselves is told once.
    auto tell = [speaker, listener](const char* message) {
        if (speaker) speaker->broadcast(message, speaker);
        if (listener && listener != speaker) listener->broadcast(message, speaker);
    };
    tell("OnBarkStart");
    ParlivoController::instance()->node()->broadcast("OnBarkLine", subtitle);
    speaker->broadcast("OnBarkLine", subtitle);
    auto bubble = speaker->inChildren<IBarkUI>();
    if (bubble)
        bubble->bark(subtitle);
    else
        DebugConsole::log(speaker->name + " speaker has no bark UI", LogType::Warning);
    Ref<Sequencer> sequencer;
    if (!subtitle->sequence.empty() && !skipSequence) {
        sequencer = ParlivoController::instance()->node()->add<Sequencer>();
        sequencer->setParticipants(speaker, listener);
        sequencer->playSequence({}, subtitle->sequence, false, subtitle->debugEntryInfo);
    }
    // Waits frame by frame until the sequence and the bubble are both done; with neither, the
    // remark ends at once.
    while ((sequencer && !sequencer->areCurrentEntryCommandsDone()) || (bubble && bubble->isPlaying()))
        co_yield nullptr;
    // The sequencer was added for this remark alone, so it is closed with it.
    if (sequencer) sequencer->close();
    tell("OnBarkEnd");
}

}
