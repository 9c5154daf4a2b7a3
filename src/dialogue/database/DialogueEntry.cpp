/*
 * Names the members of a dialogue entry for Describe and reads its texts, ids and directions out
 * of the open list of fields. Texts go through the localized look-up, while the ids of both
 * speakers use the plain title and so are the same in each language. Nothing is cached, so a
 * changed field counts from the next call. Only actualSequence also asks the device, and may put a
 * sequence for its screen in place of the one in the fields.
 */
#include "dialogue/database/DialogueEntry.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceStatus.h"
#include "engine/base/Text.h"

namespace game::parlivo {

// Right comes first here, as in the enum, while ActorPosition begins with Left.
DESCRIBE_ENUM(BarkLocation, Right, Left);
DESCRIBE_ENUM(DialogueUIMode, shownFull, hiddenFull);
DESCRIBE_ENUM(ActorPosition, Left, Right, Auto, Bark, Response);

DESCRIBE(DialogueEntry::ScreenOverrideSequence) {
    using S = DialogueEntry::ScreenOverrideSequence;
    d.field("width", &S::width);
    d.field("height", &S::height);
    d.field("screenSizeInches", &S::screenSizeInches);
    d.field("sequence", &S::sequence);
}

DESCRIBE(DialogueEntry) {
    d.space("Parlivo");
    d.field("id", &DialogueEntry::id);
    // Title, speakers, texts and sequences have no line of their own here; they travel inside this
    // list.
    d.field("fields", &DialogueEntry::fields);
    d.field("conversationID", &DialogueEntry::conversationID);
    d.field("isRoot", &DialogueEntry::isRoot);
    d.field("isGroup", &DialogueEntry::isGroup);
    d.field("nodeColor", &DialogueEntry::nodeColor);
    d.field("delaySimStatus", &DialogueEntry::delaySimStatus);
    d.field("falseConditionAction", &DialogueEntry::falseConditionAction);
    d.field("conditionPriority", &DialogueEntry::conditionPriority);
    d.field("outgoingLinks", &DialogueEntry::outgoingLinks);
    d.field("conditionsString", &DialogueEntry::conditionsString);
    d.field("customConditionsString", &DialogueEntry::customConditionsString);
    d.field("userScript", &DialogueEntry::userScript);
    d.field("isoActionSequenceContainer", &DialogueEntry::isoActionSequenceContainer);
    d.field("canBeInterrupted", &DialogueEntry::canBeInterrupted);
    d.field("subtitleDelay", &DialogueEntry::subtitleDelay);
    d.field("autoCloseDelay", &DialogueEntry::autoCloseDelay);
    d.field("showPers", &DialogueEntry::showPers);
    d.field("customView", &DialogueEntry::customView);
    d.field("conversantName", &DialogueEntry::conversantName);
    d.field("useBarkUI", &DialogueEntry::useBarkUI);
    d.field("price", &DialogueEntry::price);
    d.field("notEnoughGoldLink", &DialogueEntry::notEnoughGoldLink);
    d.field("barkLocation", &DialogueEntry::barkLocation);
    d.field("canvasRect", &DialogueEntry::canvasRect);
    d.field("overrideSequences", &DialogueEntry::overrideSequences);
    d.field("dialogueUIMode", &DialogueEntry::dialogueUIMode);
    d.field("actorPosition", &DialogueEntry::actorPosition);
}

std::string DialogueEntry::title() const { return Field::lookupLocalizedValue(fields, "Title"); }
// A missing or unreadable id gives 0, for the conversant too, so 0 can't be told from "not set".
int DialogueEntry::actorID() const { return Field::lookupInt(fields, "Actor"); }
int DialogueEntry::conversantID() const { return Field::lookupInt(fields, "Conversant"); }
std::string DialogueEntry::dialogueText() const {
    return Field::lookupLocalizedValue(fields, "Dialogue Text");
}
std::string DialogueEntry::menuText() const { return Field::lookupLocalizedValue(fields, "Menu Text"); }
std::string DialogueEntry::sequence() const { return Field::lookupLocalizedValue(fields, "Sequence"); }
std::string DialogueEntry::responseMenuSequence() const {
    return Field::lookupLocalizedValue(fields, "Response Menu Sequence");
}

// "1.5" gives 1.5, while "0", a negative number or something unreadable gives 1, so callers may
// divide by it. As the look-up is localized, a translation can have a pace of its own.
float DialogueEntry::textSpeed() const {
    auto speed = engine::Text::parse<float>(Field::lookupLocalizedValue(fields, "TextSpeed"));
    return speed && *speed > 0 ? *speed : 1;
}

// Only a wholly empty text gives way to the menu text; a single space counts as text. The button
// below falls back to the title instead.
std::string DialogueEntry::subtitleText() const {
    std::string text = dialogueText();
    return text.empty() ? menuText() : text;
}
std::string DialogueEntry::responseButtonText() const {
    std::string text = dialogueText();
    return text.empty() ? title() : text;
}

// Starts with the sequence from the fields and keeps it when no override fits or the device isn't
// known. An override fits when the screen is at least as large and as wide in ratio as it asks,
// and it replaces an earlier one only if it asks for more in both.
std::string DialogueEntry::actualSequence() const {
    std::string chosen = sequence();
    auto device = D::i<DeviceStatus>();
    if (!device) return chosen;
    // The start has to lie below every real value: an override with the default size 0 is compared
    // as -0.01.
    float bestSize = -INFINITY, bestRatio = -INFINITY;
    for (auto& one : overrideSequences) {
        // The 0.01 allows for rounding: 16 / 9 becomes about 1.768, so a screen that reports 1.77
        // still fits.
        float size = one.screenSizeInches - 0.01f, ratio = one.width / one.height - 0.01f;
        if (size <= bestSize || ratio <= bestRatio) continue;
        if (ratio > device->aspectRatioFloat() || size > device->screenSizeInInches()) continue;
        bestSize = size;
        bestRatio = ratio;
        chosen = one.sequence;
    }
    return chosen;
}

}
