/*
 * Shows texts for a set time and switches intention signs of characters on and off. A text command
 * gets its blob from makeBlob, fills it and passes it to hideAfter, whose steplet waits and calls
 * hide; the blob's callback then ends the command. Skipping takes the same way through hide, just
 * sooner. The intention commands end at once and leave the sign to the bark UI.
 */
#include "quests/commands/BlobCommands.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/barks/AbstractBarkConversationUI.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "engine/assets/Assets.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(BlobCommand) { d.base<ExtendedSequencerCommand>(); }
DESCRIBE(SequencerCommandShowSimpleTextBlob) { d.base<BlobCommand>(); }
DESCRIBE(SequencerCommandShowNewDayBlob) { d.base<BlobCommand>(); }
DESCRIBE(SequencerCommandShowIntentionBlob) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandHideIntentionBlob) { d.base<SequencerCommand>(); }

template<class T> Ref<T> BlobCommand::makeBlob(const char* blueprintName) {
    auto popups = D::i<IPopupParentProvider>();
    auto parent = popups ? popups->popupParent() : nullptr;
    auto blueprint = Assets::load<SceneNode>(blueprintName);
    auto blob = parent && blueprint ? instantiate(blueprint, parent)->template get<T>() : Ref<T>();
    // Ending the command here lets callers simply return on an empty reference.
    if (!blob) stop();
    return blob;
}

void BlobCommand::hideAfter(const Ref<TextBlob>& blob, float seconds) {
    blob_ = blob;
    startSteplet(wait(seconds));
}

Steplet BlobCommand::wait(float seconds) {
    co_yield Seconds{seconds};
    hide();
}

void BlobCommand::hide() {
    // Both the end of the wait and a skip can get here. The flag lets the first one through, so
    // the blob is not told to hide a second time.
    if (blob_ && !std::exchange(isHiding_, true)) blob_->hide({this, [this] { stop(); }});
}

// Broken off with its scene, which the words would outlive.
void BlobCommand::onDestroy() {
    if (blob_) destroy(blob_->node());
}

void SequencerCommandShowSimpleTextBlob::play(const Value&) {
    auto blob = makeBlob<SimpleTextBlob>("story/SimpleTextBlob");
    if (!blob) return;
    blob->show(Localization::get(getParameter(0)));
    hideAfter(blob, getParameterAsFloat(1, usualTime));
}

int SequencerCommandShowNewDayBlob::dayOfConversation() const {
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    // The conversation is named by what stands before the first bar: "Intro|5" gives "Intro".
    // Without a bar, find returns npos and substr keeps the whole text.
    auto conversation = story->getConversation(fromEntryInfo.substr(0, fromEntryInfo.find('|')));
    auto quest = conversation ? story->getQuest(conversation->questName) : nullptr;
    // The quest's location number serves as the day; without a conversation or a quest it is day
    // 1.
    return quest ? quest->location : 1;
}

void SequencerCommandShowNewDayBlob::play(const Value&) {
    auto blob = makeBlob<NewDayBlob>("story/NewDayBlob");
    if (!blob) return;
    int day = getParameterAsInt(1);
    // A day of 0 counts as not given, so the conversation decides.
    blob->show(day ? day : dayOfConversation());
    hideAfter(blob, getParameterAsFloat(0, usualTime));
}

void SequencerCommandShowIntentionBlob::play(const Value&) {
    // Nothing here waits for the sign, so the command ends first, and the early return below needs
    // no stop() of its own.
    stop();
    auto bubbles = S::di<IBarkConversationUI>().as<AbstractBarkConversationUI>();
    std::string character = getParameter(0), icon = getParameter(1);
    if (!bubbles || character.empty() || icon.empty()) return;
    getParameterAsBool(2) ? bubbles->showIntentionBlobFromBlueprint(character, icon)
                          : bubbles->showIntentionBlob(character, icon);
}

void SequencerCommandHideIntentionBlob::play(const Value&) {
    stop();
    auto bubbles = S::di<IBarkConversationUI>().as<AbstractBarkConversationUI>();
    if (bubbles && !getParameter(0).empty()) bubbles->hideIntentionBlob(getParameter(0));
}

}
