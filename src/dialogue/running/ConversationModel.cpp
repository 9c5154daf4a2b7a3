/*
 * Turns database entries into states that a controller can play. getState marks an entry as
 * displayed, runs its script, builds the subtitle and takes a first look at what follows;
 * updateResponses repeats that look once the line is over. Both looks walk the links through
 * evaluateLinks and collect into a Follow, whose isProbe flag decides whether group scripts run
 * and answers are marked as offered. Character infos are cached by actor id, so subtitles,
 * participants and portrait changes share the same objects.
 */
#include "dialogue/running/ConversationModel.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/ports/IConversationStage.h"
#include "engine/base/Text.h"

namespace game::parlivo {

ConversationModel::ConversationModel(Ref<DialogueDatabase> database, const std::string& title,
                                     int initialDialogueEntryId, Ref<SceneNode> actor,
                                     Ref<SceneNode> conversant)
    : database_(std::move(database)) {
    // If the title isn't found, firstEntry_ and both infos stay null: hasValidEntry is then false
    // and firstState returns null.
    auto conversation = database_ ? database_->getConversation(title) : nullptr;
    if (!conversation) {
        DebugConsole::log("Parlivo: Conversation '" + title + "' not found in database.", LogType::Warning);
        return;
    }
    conversationName_ = title;
    actorInfo_ = getCharacterInfo(conversation->actorID);
    conversantInfo_ = getCharacterInfo(conversation->conversantID);
    // The infos come from the cache, so these nodes also appear in each subtitle spoken by the
    // same actor id.
    if (actor) actorInfo_->transform = actor;
    if (conversant) conversantInfo_->transform = conversant;
    firstEntry_ = initialDialogueEntryId < 0 ? conversation->getFirstDialogueEntry()
                                             : conversation->getDialogueEntry(initialDialogueEntryId);
}

std::shared_ptr<CharacterInfo> ConversationModel::getCharacterInfo(int actorId) const {
    // A reference into the map, so filling info fills the cache. An id without an actor is cached
    // too, with just its id and character type.
    auto& info = characterInfoCache_[actorId];
    if (info) return info;
    info = std::make_shared<CharacterInfo>();
    info->id = actorId;
    info->characterType = database_->getCharacterType(actorId);
    info->actor = database_->getActor(actorId);
    if (!info->actor) return info;
    info->nameInDatabase = info->actor->name;
    info->mainCharacter = info->actor->mainCharacter;
    info->portrait = info->actor->getPortraitBlueprint();
    // Read once, when the info is made; later changes arrive through setActorPortrait.
    info->pic = DialogueLua::getCurrentPortrait(info->nameInDatabase);
    return info;
}

void ConversationModel::setActorPortrait(const std::string& actorName, int pic) {
    // Touches cached infos only. One made later reads its picture from DialogueLua instead.
    for (auto& [id, info] : characterInfoCache_)
        if (info->nameInDatabase == actorName || info->name() == actorName) info->pic = pic;
}

void ConversationModel::informParticipants(const std::string& message) const {
    auto actor = actorInfo_ ? actorInfo_->transform : nullptr;
    auto conversant = conversantInfo_ ? conversantInfo_->transform : nullptr;
    // Each side gets the other as the argument, and an actor without a conversant gets itself. If
    // both are the same node, the message is sent once.
    if (actor) actor->broadcast(message, conversant ? conversant : actor);
    if (conversant && conversant != actor) conversant->broadcast(message, actor);
}

bool ConversationModel::hasValidEntry() const {
    if (!firstEntry_) return false;
    // An entry asked for by id counts as valid without a look at its conditions. START has to lead
    // somewhere, which a probe finds out without running group scripts.
    if (firstEntry_->id != DialogueEntry::startId) return true;
    Follow follow{.isProbe = true};
    evaluateLinks(*firstEntry_, follow);
    return follow.count() > 0;
}

ConversationModel::State ConversationModel::firstState() {
    // Later calls return the same state, so the opening script doesn't run again.
    if (firstState_ || !firstEntry_) return firstState_;
    // Comes before getState, so that the first script and conditions already find the names of the
    // participants.
    DialogueLua::setParticipants(actorInfo_->name(), conversantInfo_->name());
    return firstState_ = getState(firstEntry_);
}

ConversationModel::State ConversationModel::getState(const std::shared_ptr<DialogueEntry>& entry) {
    if (!entry) return nullptr;
    // The order matters: the entry is marked and its script run before text and links are read, so
    // both see what the script has changed.
    DialogueLua::markDialogueEntryDisplayed(entry->conversationID, entry->id);
    Lua::run(entry->userScript);
    auto state = std::make_shared<ConversationState>();
    state->subtitle = getSubtitle(entry);
    state->isGroup = entry->isGroup;
    Follow follow{.isProbe = true}; // what the line itself does may still change it
    evaluateLinks(*entry, follow);
    state->npcResponses = std::move(follow.npc);
    state->pcResponses = std::move(follow.pc);
    return state;
}

std::shared_ptr<Subtitle> ConversationModel::getSubtitle(const std::shared_ptr<DialogueEntry>& entry) const {
    auto subtitle = std::make_shared<Subtitle>();
    subtitle->speakerInfo = getCharacterInfo(entry->actorID());
    subtitle->listenerInfo = getCharacterInfo(entry->conversantID());
    subtitle->formattedText = parse(entry->subtitleText());
    subtitle->sequence = entry->actualSequence();
    subtitle->responseMenuSequence = entry->responseMenuSequence();
    subtitle->dialogueEntry = entry;
    subtitle->entrytag = database_->getEntrytag(entry->conversationID, entry->id);
    subtitle->actorPosition = entry->actorPosition;
    std::string title = entry->title();
    // Conversation "Inn", title "Hello" and id 4 give "Inn|Hello|4"; without a title it is
    // "Inn|4".
    subtitle->debugEntryInfo =
        conversationName_ + "|" + (title.empty() ? "" : title + "|") + std::to_string(entry->id);
    // A text that asks for input adds a command to the sequence. "Delay(2)" with the variable
    // "name" becomes "Delay(2); TextInput(Text Field UI,name,name)". With an empty sequence the
    // command stands alone, and the view then uses no default sequence.
    if (std::string variable = subtitle->formattedText.variableInputPrompt; !variable.empty())
        subtitle->sequence += (subtitle->sequence.empty() ? "" : "; ") +
                              Text::format("TextInput(Text Field UI,{0},{0})", variable);
    return subtitle;
}

void ConversationModel::updateResponses(ConversationState& state) {
    // This look counts: group scripts run and the answers are marked as offered, so call it once
    // per finished line.
    Follow follow{.isProbe = false};
    evaluateLinks(*state.subtitle->dialogueEntry, follow);
    state.npcResponses = std::move(follow.npc);
    state.pcResponses = std::move(follow.pc);
}

void ConversationModel::updateTexts(ConversationState& state) const {
    state.subtitle->formattedText = parse(state.subtitle->dialogueEntry->subtitleText());
    // NPC responses carry no text of their own; theirs is read when getState makes the subtitle.
    for (auto& response : state.pcResponses)
        response->formattedText = responseText(*response->destinationEntry);
}

std::shared_ptr<DialogueEntry> ConversationModel::getAlternativeEntry(const DialogueEntry& answer) const {
    return database_->getDialogueEntry(answer.notEnoughGoldLink);
}

bool ConversationModel::isValid(const DialogueEntry& entry) const {
    // The cheaper refusals come first: the added condition is asked only when Lua and the stage
    // have agreed.
    return Lua::isTrue(entry.conditionsString) && isTrueOnStage(entry) &&
           (!isDialogueEntryValid || isDialogueEntryValid(entry));
}

// Where there is no stage, nothing is true of it.
bool ConversationModel::isTrueOnStage(const DialogueEntry& entry) const {
    // An entry without such a condition passes before the stage is looked up, so it works without
    // one.
    if (entry.customConditionsString.empty()) return true;
    auto stage = S::di<IConversationStage>();
    return stage &&
           stage->isTrue(entry.customConditionsString, conversationName_ + "|" + std::to_string(entry.id));
}

void ConversationModel::evaluateLinks(const DialogueEntry& entry, Follow& follow) const {
    // Each entry is expanded once per look. Two groups that link to each other would otherwise
    // recurse without end.
    if (!follow.visited.insert(&entry).second) return;
    // follow may already hold finds from other branches, so a level counts as successful only if
    // it adds to them.
    size_t before = follow.count();
    using enum ConditionPriority;
    for (auto priority : {High, AboveNormal, Normal, BelowNormal, Low}) {
        evaluateLinksAtPriority(priority, entry, follow);
        // The first level that yields something wins. If the High links fail and a Normal one
        // holds, the Normal ones are taken and Low isn't examined.
        if (follow.count() > before) return;
    }
}

void ConversationModel::evaluateLinksAtPriority(ConditionPriority priority, const DialogueEntry& entry,
                                                Follow& follow) const {
    for (auto& link : entry.outgoingLinks) {
        auto next = database_->getDialogueEntry(link);
        // Either priority is enough. An entry set to Normal behind a High link is already tried in
        // the High round.
        if (!next || (next->conditionPriority != priority && link.priority != priority)) continue;
        bool isValid = this->isValid(*next);
        bool isAnswer = database_->getCharacterType(next->actorID()) == CharacterType::PC;
        // With includeInvalidEntries a failed answer is still listed, but disabled. Other failed
        // entries are dropped, unless they are "Passthrough": then their own links are followed in
        // their place.
        if (isValid || (isAnswer && settings.inputSettings.includeInvalidEntries))
            add(next, isValid, follow);
        else if (next->falseConditionAction == "Passthrough")
            evaluateLinks(*next, follow);
    }
}

void ConversationModel::add(const std::shared_ptr<DialogueEntry>& entry, bool isEnabled,
                            Follow& follow) const {
    // A group isn't listed itself; what lies behind it takes its place. Its script runs first, so
    // that it can affect the conditions there, but not in a probe, whose forecast may therefore
    // differ from the final responses.
    if (entry->isGroup) {
        if (!follow.isProbe) Lua::run(entry->userScript);
        return evaluateLinks(*entry, follow);
    }
    auto response = std::make_shared<Response>();
    response->destinationEntry = entry;
    response->enabled = isEnabled;
    bool isAnswer = database_->getCharacterType(entry->actorID()) == CharacterType::PC;
    if (isAnswer) {
        // The text is made before the entry is marked as offered, so its emphasis rests on the
        // status from before this offer.
        response->formattedText = responseText(*entry);
        if (!follow.isProbe) DialogueLua::markDialogueEntryOffered(entry->conversationID, entry->id);
    }
    (isAnswer ? follow.pc : follow.npc).push_back(std::move(response));
}

FormattedText ConversationModel::parse(const std::string& text) const {
    return FormattedText::parse(text, settings.subtitleSettings.richTextEmphases);
}

FormattedText ConversationModel::responseText(const DialogueEntry& entry) const {
    std::string text = entry.responseButtonText();
    EmTag tag = settings.inputSettings.emTagForOldResponses;
    if (tag != EmTag::None &&
        DialogueLua::getDialogueEntryStatus(entry.conversationID, entry.id) == "WasDisplayed")
        text = Text::format("[em{0}]{1}[/em{0}]", int(tag), text);
    return parse(text);
}

}
