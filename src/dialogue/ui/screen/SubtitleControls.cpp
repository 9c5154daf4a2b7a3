/*
 * Puts a line either between two characters, left and right, or on a sheet of its own: messenger
 * for a custom view, caption for an entry that shows no persons. ownPlace() and
 * subtitleViewParameters() choose the place, setSubtitleView() fills the slots and setActive()
 * switches their nodes. Portraits are made once for each character name, kept in
 * portraitFactories_ and moved between the sides. What is animated depends on a comparison with
 * prevSubtitle_, so that is replaced only after a line has been set up completely.
 */
#include "dialogue/ui/screen/SubtitleControls.h"

#include "core/i18n/Localization.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/ui/base/DialogueUITweener.h"
#include "dialogue/ui/screen/DialogueUITweenController.h"

namespace game {

using parlivo::ActorPosition;

DESCRIBE(SubtitleControls::DialogueControls) {
    using Controls = SubtitleControls::DialogueControls;
    d.field("panel", &Controls::panel);
    d.field("blob", &Controls::blob);
    d.field("portraitContainer", &Controls::portraitContainer);
    d.field("tail", &Controls::tail);
    d.field("persNameContainer", &Controls::persNameContainer);
    d.field("persName", &Controls::persName);
    d.field("phraseText", &Controls::phraseText);
    d.field("postcard", &Controls::postcard);
    d.field("tweens", &Controls::tweens);
}

DESCRIBE(SubtitleControls) {
    d.base<AbstractUISubtitleControls>();
    d.field("leftConversant", &SubtitleControls::leftConversant);
    d.field("rightConversant", &SubtitleControls::rightConversant);
    d.field("messenger", &SubtitleControls::messenger);
    d.field("caption", &SubtitleControls::caption);
    d.field("continueButton", &SubtitleControls::continueButton);
}

namespace {

// Two missing characters don't count as the same, so a comparison with nobody is a change.
bool isSame(const CharacterInfo* a, const CharacterInfo* b) {
    return a && b && a->nameInDatabase == b->nameInDatabase;
}

bool hasSameId(const Subtitle& subtitle) {
    return subtitle.listenerInfo && subtitle.listenerInfo->id == subtitle.speakerInfo->id;
}

// Neither gone nor on the way there.
bool isStanding(const Ref<SceneNode>& control) {
    auto tweener = control->get<DialogueUITweener>();
    return control->isActive() && !(tweener && tweener->isPlaying());
}

// Between two who speak it fades; with the panel it comes and goes as it is.
void setNamePlate(const Ref<SceneNode>& plate, bool value, bool fades) {
    auto tweener = plate ? plate->get<DialogueUITweener>() : nullptr;
    if (!tweener || fades) return DialogueUIControls::setControlActive(plate, value);
    plate->setActive(value);
    value ? tweener->playForward({}, 0) : tweener->playBackward({}, 0);
}

// Switches one of the sides; characters that are there already stay as they are.
void setControls(const SubtitleControls::DialogueControls& slot, bool value, bool isActor, bool isCharacter) {
    auto panel = slot.blob ? slot.blob->get<DialogueUITweener>() : nullptr;
    // Asked before the controls are switched, since switching the blob can start its tween and
    // change the answer. Only a bubble that is already in place lets the name plate fade; without
    // a tweener the plate is switched at once.
    bool isPanelThere = panel && panel->secondsToAppear() == 0;
    Ref<SceneNode> text = slot.phraseText ? slot.phraseText->node() : nullptr;
    // A control is passed over only if it is to be shown, belongs to a character and stands still
    // already; otherwise its entrance would play again with each line. Switching off always goes
    // through.
    for (auto& control : {slot.portraitContainer, text, slot.blob, slot.panel})
        if (control && !(value && isCharacter && isStanding(control)))
            DialogueUIControls::setControlActive(control, value);
    DialogueUIControls::setControlActive(slot.persName ? slot.persName->node() : nullptr, value);
    DialogueUIControls::setControlActive(slot.tail, isActor);
    bool hasName = slot.persName && !slot.persName->text.empty(); // a picture has none
    // Where nobody speaks it leaves with the panel.
    if (isCharacter) setNamePlate(slot.persNameContainer, isActor && hasName, isPanelThere);
}

// What is written on it comes and leaves with it.
void setSheet(const SubtitleControls::DialogueControls& slot, bool value) {
    if (value && slot.phraseText) slot.phraseText->node()->setActive(true);
    DialogueUIControls::setControlActive(slot.panel, value);
}

}

// Tells which sides are filled and whether the speaker is the left one. Lines that belong on a
// sheet, or have no speaker, use neither side.
SubtitleControls::DialoguePos SubtitleControls::subtitleViewParameters(const Subtitle* subtitle) {
    if (!subtitle || !subtitle->speakerInfo || subtitle->dialogueEntry->customView ||
        !subtitle->dialogueEntry->showPers)
        return {};
    auto& position = subtitle->dialogueEntry->actorPosition;
    bool isSpeakerNPC = subtitle->speakerInfo->isNPC();
    bool isListenerNPC = subtitle->listenerInfo && subtitle->listenerInfo->isNPC();
    if (position == ActorPosition::Auto) {
        // Of two NPCs a speaker who is the main character stands on the left and another speaker
        // on the right, so a main character keeps the left side when the two take turns.
        if (isSpeakerNPC && isListenerNPC)
            return {true, !hasSameId(*subtitle), subtitle->speakerInfo->mainCharacter};
        position = ActorPosition::Left;
        return {true, false, true};
    }
    bool isLeft = position == ActorPosition::Left, isRight = position == ActorPosition::Right;
    // The position is that of the speaker, and the listener gets the opposite side; whoever is not
    // an NPC leaves their side empty. With Right and two NPCs this gives left for the listener,
    // right for the speaker and false for speakerIsLeft. A position that is neither Left nor Right
    // fills no side.
    DialoguePos pos{isLeft ? isSpeakerNPC : isRight && isListenerNPC,
                    isRight ? isSpeakerNPC : isLeft && isListenerNPC, isLeft && isSpeakerNPC};
    // Whoever talks to themselves is shown once, on the side of the speaker.
    if (hasSameId(*subtitle)) (isRight ? pos.left : pos.right) = false;
    return pos;
}

// Null means that the line has no sheet and belongs to the two sides; it is also the answer
// without a subtitle. A custom view goes before showPers.
const SubtitleControls::DialogueControls* SubtitleControls::ownPlace(
    const std::shared_ptr<Subtitle>& subtitle) const {
    if (!subtitle || !subtitle->dialogueEntry) return nullptr;
    if (subtitle->dialogueEntry->customView) return &messenger;
    return subtitle->dialogueEntry->showPers ? nullptr : &caption;
}

// Between two characters this is the label of the left slot even if the speaker stands on the
// right. The typewriter, updateLanguage() and clearSubtitle() all work on the label found here.
Ref<Label> SubtitleControls::line() const {
    auto* own = ownPlace(currentSubtitle);
    return own ? own->phraseText : leftConversant.phraseText;
}

Ref<ITypewriterEffect> SubtitleControls::typewriter() const {
    auto text = line();
    return text ? text->node()->get<ITypewriterEffect>() : nullptr;
}

bool SubtitleControls::isTypewriterEffectActive() const {
    auto effect = typewriter();
    return effect && effect->isPlaying();
}

void SubtitleControls::stopTypeWriterEffect() {
    if (isTypewriterEffectActive()) typewriter()->stop();
}

bool SubtitleControls::isActive() const {
    return leftConversant.panel && leftConversant.panel->isActiveInTree();
}

void SubtitleControls::setActive(bool value) {
    // A line that is hidden while it waits to continue by itself must not raise the click later.
    // Stopping the wait also skips the end of continueAfter(), so the block has to be lifted here,
    // or the continue button would stay away.
    if (!value && autoContinue_.isRunning()) {
        autoContinue_.stop();
        blockUI(false);
    }
    if (!currentSubtitle || !currentSubtitle->speakerInfo) return;
    DialoguePos pos = subtitleViewParameters(currentSubtitle.get());
    auto* own = ownPlace(currentSubtitle);
    setControls(leftConversant, pos.left && value, pos.speakerIsLeft, !own);
    setControls(rightConversant, pos.right && value, !pos.speakerIsLeft, !own);
    setSheet(messenger, own == &messenger && value);
    setSheet(caption, own == &caption && value);
    // The calls above may just have switched off the left slot, for a line with a speaker on the
    // right only. As line() still gives the label of that slot, label and bubble are switched on
    // again, and this has to come after them.
    if (value) {
        if (line()) DialogueUIControls::setControlActive(line()->node(), true);
        if (!own) DialogueUIControls::setControlActive(leftConversant.blob, true);
    }
    if (blockUI_)
        hideContinueButton();
    else
        value ? showContinueButton() : hideContinueButton();
}

void SubtitleControls::setSubtitle(const std::shared_ptr<Subtitle>& subtitle) {
    if (!subtitle->speakerInfo) {
        // The text is set although the line is hidden. Returning here also ensures that
        // prevSubtitle_ always has a speaker, which setSubtitleView() relies on.
        if (line()) line()->text = subtitle->formattedText.text;
        return hide();
    }
    if (subtitle->dialogueEntry->autoCloseDelay > 0) {
        // Otherwise the wait of the line before could click this one away too early.
        autoContinue_.stop();
        autoContinue_ =
            StepletRunner::instance()->runSteplet(continueAfter(subtitle->dialogueEntry->autoCloseDelay));
    }
    setSubtitleView(subtitle);
}

Steplet SubtitleControls::continueAfter(double seconds) {
    blockUI(true);
    co_yield Seconds{seconds};
    // Both the wait and the block are cleared before the click, because its handlers may hide this
    // line or set the next one, and must not find a wait that is still running.
    autoContinue_ = {};
    blockUI(false);
    if (continueButton) continueButton->onClick.raise();
}

void SubtitleControls::setSubtitleView(const std::shared_ptr<Subtitle>& subtitle) {
    // The same line set again keeps the earlier decision. A new one brings its side in afresh if
    // it is the first, if its conversation is another, or if the turn passes between a main
    // character and someone who isn't one.
    if (subtitle != prevSubtitle_)
        showTween_ = !prevSubtitle_ ||
                     prevSubtitle_->speakerInfo->mainCharacter != subtitle->speakerInfo->mainCharacter ||
                     prevSubtitle_->dialogueEntry->conversationID != subtitle->dialogueEntry->conversationID;
    DialoguePos pos = subtitleViewParameters(subtitle.get());
    if (auto* own = ownPlace(subtitle))
        setPortraitAndName(own == &messenger ? messenger : caption, *subtitle, true);
    if (pos.left) setPortraitAndName(leftConversant, *subtitle, pos.speakerIsLeft);
    if (pos.right) setPortraitAndName(rightConversant, *subtitle, !pos.speakerIsLeft);
    // Only now, after the slots are filled: bring() restarts the tweens only of a panel that is
    // still hidden, and setControls() decides about the name plate by the name that has been
    // written.
    show();
    prevSubtitle_ = subtitle;
}

void SubtitleControls::setPortraitAndName(DialogueControls& slot, const Subtitle& subtitle, bool speaker) {
    auto& character = speaker ? subtitle.speakerInfo : subtitle.listenerInfo;
    float textDelay = 0;
    if (showTween_) textDelay = bring(slot);
    if (slot.portraitContainer) setPortrait(slot, subtitle, speaker);
    setName(slot, subtitle, *character);
    // The postcard gives the label that belongs to its picture, and this replaces the slot's own.
    // It has to happen before the text is written below, and line() finds the same label
    // afterwards.
    if (slot.postcard)
        slot.phraseText =
            slot.postcard->take(parlivo::Field::lookupValue(subtitle.dialogueEntry->fields, "Picture"));
    // A listener gets no more than a portrait and a name.
    if (!speaker || !slot.phraseText) return;
    auto effect = slot.phraseText->node()->get<ITypewriterEffect>();
    // An effect that is still busy with the old text is stopped before the label gets the new one.
    if (effect) effect->stop();
    std::string text = subtitle.formattedText.text;
    slot.phraseText->text = slot.postcard ? slot.postcard->written(text) : text;
    if (!effect) return;
    // The letters wait until the bubble is in place. The delay is set even if the label can't be
    // seen yet and the effect isn't started here.
    effect->setStartDelay(textDelay);
    if (slot.phraseText->node()->isActiveInTree()) effect->play();
}

// How long it takes until the side, and the bubble with the text, are where they belong.
float SubtitleControls::bring(const DialogueControls& slot) const {
    // The longest part counts: tweens of 0.1 + 0.3 and 0.2 + 0.25 seconds with a bubble that needs
    // 0.2 give 0.45. For a panel that is already visible the tweens are left alone, and only the
    // bubble counts.
    float seconds = 0;
    if (slot.panel && !slot.panel->isActiveInTree())
        for (auto& tween : slot.tweens) {
            tween->resetToBeginning();
            tween->setEnabled(true);
            seconds = std::max(seconds, tween->delay + tween->duration);
        }
    auto blob = slot.blob ? slot.blob->get<DialogueUITweener>() : nullptr;
    return blob ? std::max(seconds, blob->secondsToAppear()) : seconds;
}

void SubtitleControls::setPortrait(DialogueControls& slot, const Subtitle& subtitle, bool speaker) {
    auto& character = *(speaker ? subtitle.speakerInfo : subtitle.listenerInfo);
    auto* other = (speaker ? subtitle.listenerInfo : subtitle.speakerInfo).get();
    auto blueprint = speaker ? subtitle.getSpeakerPortrait() : subtitle.getListenerPortrait();
    // A new name gets an empty entry here, which stays without a face if there is no blueprint.
    // That is why setMoods() has to check each one.
    auto& portrait = portraitFactories_[character.nameInDatabase];
    // The blueprint is used only as long as there is no face; later lines take the one that
    // exists, whatever blueprint they bring.
    if (!portrait.face && blueprint)
        portrait.face = instantiate(blueprint, slot.portraitContainer)->get<IActorPortrait>();
    if (!portrait.face) return;
    auto node = portrait.face->sceneNode();
    // The face may still be on the other side from an earlier line. It keeps its local placement
    // within the new container.
    if (node->parent() != slot.portraitContainer) node->setParent(slot.portraitContainer, Keep::Local);
    node->toFirst();
    bool isRight = &slot == &rightConversant; // all are drawn looking to the right
    node->setLocalEuler({0, isRight ? 180.f : 0, 0});

    int pic = speaker ? subtitle.speakerPic() : subtitle.listenerPic();
    // A listener who was in this slot already and has no picture asked for keeps the expression of
    // the last line. The name is compared before it is overwritten below.
    if (speaker || pic || slot.currentPersName != character.nameInDatabase) setMoods(character, other, pic);
    slot.currentPersName = character.nameInDatabase;
    auto* before =
        prevSubtitle_ ? (speaker ? prevSubtitle_->speakerInfo : prevSubtitle_->listenerInfo).get() : nullptr;
    bool isSeen = node->isActiveInTree(); // since the last conversation
    // The change is animated if somebody else had this role in the line before. When A speaks to B
    // and then B to A, both change; when A goes on speaking, neither does. Without a line before,
    // it is animated only for a face that is in view.
    setRole(portrait, speaker, prevSubtitle_ ? !isSame(before, &character) : isSeen);
}

// Whoever is neither of the two leaves the screen.
void SubtitleControls::setMoods(const CharacterInfo& character, const CharacterInfo* other, int pic) const {
    for (auto& [name, portrait] : portraitFactories_) {
        if (!portrait.face) continue;
        // A picture of 0 stands for the character's own default.
        if (name == character.nameInDatabase)
            portrait.face->setPortrait(pic ? pic : character.pic);
        else if (!other || name != other->nameInDatabase)
            portrait.face->disablePortrait();
    }
}

// The speaker is brought forward and the listener set back, by scale and colour. Without a
// controller there are no settings, and both stay as they are.
void SubtitleControls::setRole(Portrait& portrait, bool speaker, bool hasChanged) {
    auto controller = S::di<DialogueUITweenController>();
    if (!controller) return;
    auto& settings = controller->persScaleSettings;
    auto node = portrait.face->sceneNode();
    Vec3 scale(speaker ? settings.forwardToX : settings.reverseToX,
               speaker ? settings.forwardToY : settings.reverseToY, 1);
    auto pictures = node->allInChildren<Graphic>(Inactive::Include);
    // The first picture gives the colour from which all of them start, so they change together
    // even if they differed before.
    Colour from = pictures.empty() ? Colour() : pictures[0]->colour;
    Colour to = speaker ? Colour() : controller->persColor;
    // The pictures are held by the lambda itself, as it runs on after this method has returned.
    // Each is checked because it may be gone by then, and keeps its own alpha, so that a fade
    // isn't disturbed.
    auto tint = [pictures, from, to](float share) {
        Colour colour = lerp(from, to, share);
        for (auto& picture : pictures)
            if (picture) picture->colour = colour.withAlpha(picture->colour.a);
    };
    // Earlier tweens have to end even if nothing is animated now, or they would overwrite the
    // scale and colour that are set below.
    portrait.growing.cancel();
    portrait.brightening.cancel();
    if (!hasChanged) {
        node->setLocalScale(scale);
        return tint(1);
    }
    portrait.growing =
        Tween::scale(node, scale, speaker ? settings.forwardDuration : settings.reverseDuration)
            .delay(speaker ? settings.forwardDelay : settings.reverseDelay)
            .ease(speaker ? settings.curveForward : settings.curveReverse)
            .realTime();
    // The colour changes without a delay and in forwardDuration for both roles, unlike the scale.
    portrait.brightening = Tween::value(node, 0, 1, settings.forwardDuration, tint).realTime();
}

void SubtitleControls::setName(const DialogueControls& slot, const Subtitle& subtitle,
                               const CharacterInfo& character) const {
    if (!slot.persName) return;
    auto& entry = *subtitle.dialogueEntry;
    // Only a postcard can be signed with a name of its own, which is looked up as a key for the
    // player's language.
    bool hasOwnName = entry.customView && !entry.conversantName.empty();
    slot.persName->text = hasOwnName ? Localization::get(entry.conversantName) : character.name();
}

void SubtitleControls::updateLanguage() {
    if (!currentSubtitle || !currentSubtitle->speakerInfo) return;
    // A running effect would otherwise go on writing over the text that is set below. The line
    // then stands there complete.
    stopTypeWriterEffect();
    std::string text = currentSubtitle->formattedText.text;
    if (line())
        line()->text = ownPlace(currentSubtitle) == &messenger && messenger.postcard
                           ? messenger.postcard->written(text)
                           : text;
    DialoguePos pos = subtitleViewParameters(currentSubtitle.get());
    setName(pos.speakerIsLeft ? leftConversant : rightConversant, *currentSubtitle,
            *currentSubtitle->speakerInfo);
}

void SubtitleControls::clearSubtitle() {
    // The label is emptied first, because line() finds it through currentSubtitle, before clear()
    // runs.
    if (line()) line()->text.clear();
    clear();
}

void SubtitleControls::hideContinueButton() {
    // A block is stronger than dontHideContinueButton: while it lasts the button is hidden in
    // either case.
    if (continueButton && (blockUI_ || !dontHideContinueButton)) continueButton->node()->setActive(false);
}

void SubtitleControls::showContinueButton() {
    if (continueButton && !blockUI_) continueButton->node()->setActive(true);
}

// Lifting the block doesn't bring the button back; that takes a call of showContinueButton(),
// which does nothing during a block. Without a button nothing is ever blocked.
void SubtitleControls::blockUI(bool value) {
    if (!continueButton) return;
    blockUI_ = value;
    hideContinueButton();
}

// Null for a name that hasn't appeared yet as well as for one without a face. Asking adds no
// entry, unlike the access in setPortrait().
Ref<IActorPortrait> SubtitleControls::portrait(const std::string& name) const {
    auto found = portraitFactories_.find(name);
    return found == portraitFactories_.end() ? nullptr : found->second.face;
}

Ref<IActorPortrait> SubtitleControls::enableAndGetPortrait(const std::string& name) const {
    auto portrait = this->portrait(name);
    if (portrait) portrait->sceneNode()->setActive(true);
    return portrait;
}

// The name is that of the last portrait put into the slot, which may be from an earlier line than
// the current one.
Ref<IActorPortrait> SubtitleControls::getConversantPortrait(bool isLeft) const {
    return portrait((isLeft ? leftConversant : rightConversant).currentPersName);
}

}
