/*
 * Keeps track of the bubbles that are on show and replaces or removes them. Bubbles with a line
 * are found by the actor's id, those with a sign by the character's name, so the two maps have
 * different keys. A new line takes away the speaker's old line and sign, while a new sign replaces
 * only the old sign. Subclasses make the bubbles; here they are configured, shown and told to
 * hide.
 */
#include "dialogue/barks/AbstractBarkConversationUI.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/ports/IIdleManager.h"

namespace game {

DESCRIBE(AbstractBarkConversationUI) { d.base<Scriptlet>().implements<IBarkConversationUI>(); }

void AbstractBarkConversationUI::onCreate() {
    // Registered under the interface, so others can find it without knowing the concrete class.
    SceneComponentProvider::registerComponent<IBarkConversationUI>(this);
}

bool AbstractBarkConversationUI::hasActiveBlob(int actorId) const {
    auto blob = activeBlobsByCharacter_.find(actorId);
    // An entry can exist without a bubble, when none could be made, so the value is checked as
    // well as the key.
    return blob != activeBlobsByCharacter_.end() && blob->second;
}

void AbstractBarkConversationUI::showSubtitle(std::shared_ptr<Subtitle> subtitle, Action<> onBlobTimeOut) {
    if (!subtitle || !subtitle->speakerInfo) return;
    auto& speaker = *subtitle->speakerInfo;
    // Creates the entry if there is none. The reference stays valid below, since
    // hideIntentionBlob() changes only the other map.
    auto& active = activeBlobsByCharacter_[speaker.id];
    if (active) {
        DebugConsole::log("TODO resolve character bark conflict " + active->subtitle()->entrytag + ", " +
                              subtitle->entrytag,
                          LogType::Error);
        // A speaker's previous line is still up: the conflict is logged, the old bubble told to
        // hide, and the new one takes its place in the map.
        active->hide();
    }
    hideIntentionBlob(speaker.nameInDatabase);
    active = createSubtitleBlob();
    if (!active) return;
    auto idles = S::di<IIdleManager>();
    // Comes before show(), so the bubble knows that it belongs to the main character when its
    // setup runs.
    if (idles && idles->mainCharacterName() == speaker.nameInDatabase) active->modifiForMainCharacter();
    active->show(std::move(subtitle), std::move(onBlobTimeOut));
}

// Finds the bubble by the speaker alone and does nothing if there is none, so calling it a second
// time does no harm.
void AbstractBarkConversationUI::hideSubtitle(std::shared_ptr<Subtitle> subtitle) {
    if (!subtitle || !subtitle->speakerInfo) return;
    auto blob = activeBlobsByCharacter_.find(subtitle->speakerInfo->id);
    if (blob == activeBlobsByCharacter_.end()) return;
    if (blob->second) blob->second->hide();
    activeBlobsByCharacter_.erase(blob);
}

void AbstractBarkConversationUI::showIntentionBlob(const std::string& characterName,
                                                   const std::string& iconName) {
    showIntention(characterName, iconName, &AbstractBarkConversationUI::createIntentionBlob);
}

void AbstractBarkConversationUI::showIntentionBlobFromBlueprint(const std::string& characterName,
                                                                const std::string& iconName) {
    showIntention(characterName, iconName, &AbstractBarkConversationUI::createIntentionBlobFromBlueprint);
}

// Shared by both kinds of sign; create is the member function that makes the bubble, and being
// virtual it ends in the subclass. An empty name is logged as an error and nothing is shown.
void AbstractBarkConversationUI::showIntention(const std::string& characterName, const std::string& iconName,
                                               CreateIntention create) {
    if (characterName.empty()) return DebugConsole::log("Character name is null or empty", LogType::Error);
    hideIntentionBlob(characterName);
    // The entry is made even if create gives no bubble; hideIntentionBlob() copes with that and
    // clears it away.
    auto blob = activeIntentionBlobsByCharacter_[characterName] = (this->*create)();
    if (blob) blob->show(characterName, iconName);
}

// May be called for somebody without a sign, as showSubtitle() and showIntention() do each time
// before they show something new.
void AbstractBarkConversationUI::hideIntentionBlob(const std::string& characterName) {
    auto blob = activeIntentionBlobsByCharacter_.find(characterName);
    if (blob == activeIntentionBlobsByCharacter_.end()) return;
    if (blob->second) blob->second->hide();
    // The map lets go of the bubble right after hide(), so a disappearing animation doesn't keep
    // the character's place taken.
    activeIntentionBlobsByCharacter_.erase(blob);
}

}
