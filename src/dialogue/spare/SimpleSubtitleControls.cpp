/*
 * Shows a spoken line with the names and pictures of those who talk. Two layouts share the
 * controls: with the player involved, the speaker alone appears in the main place; between two
 * NPCs both pictures are seen, the main character's place stays fixed, and the scale marks who is
 * speaking. setSubtitle fills in pictures, name and text before it shows them, and setActive
 * switches on what the layout needs.
 */
#include "dialogue/spare/SimpleSubtitleControls.h"

#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/lines/ITypewriterEffect.h"
#include "dialogue/ui/base/AbstractDialogueUI.h"
#include "engine/base/Describe.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(SimpleSubtitleControls) {
    d.base<AbstractUISubtitleControls>();
    d.field("panel", &SimpleSubtitleControls::panel);
    d.field("line", &SimpleSubtitleControls::line);
    d.field("portraitImageMain", &SimpleSubtitleControls::portraitImageMain);
    d.field("portraitImageSecondary", &SimpleSubtitleControls::portraitImageSecondary);
    d.field("portraitNameMain", &SimpleSubtitleControls::portraitNameMain);
    d.field("portraitNameSecondary", &SimpleSubtitleControls::portraitNameSecondary);
    d.field("continueButton", &SimpleSubtitleControls::continueButton);
    d.field("scaleTime", &SimpleSubtitleControls::scaleTime);
    d.field("scaleVal", &SimpleSubtitleControls::scaleVal);
}

namespace {

// What gets switched is the parent, so that a frame around the picture or name goes with it.
template<class T> Ref<SceneNode> frameOf(const Ref<T>& part) {
    return part ? part->node()->parent() : nullptr;
}

}

// The database's second actor is the main character; the first is the player.
bool SimpleSubtitleControls::isMain() const {
    // Needs a current subtitle with a speaker; callers check that first, often by asking
    // areBothNPC before. With fewer than two actors nobody is the main character.
    auto& actors = DialogueDatabaseController::instance()->masterDatabase()->actors;
    return actors.size() > 1 && currentSubtitle->speakerInfo->nameInDatabase == actors[1]->name;
}

bool SimpleSubtitleControls::areBothNPC() const {
    auto isNPC = [](auto& info) { return info && info->isNPC(); };
    return currentSubtitle && isNPC(currentSubtitle->speakerInfo) && isNPC(currentSubtitle->listenerInfo);
}

void SimpleSubtitleControls::setActive(bool value) {
    // Without a speaker the main place is assumed, which also keeps isMain from reading a subtitle
    // that isn't there.
    bool areBoth = areBothNPC(),
         isMainSpeaking = !currentSubtitle || !currentSubtitle->speakerInfo || isMain();
    auto set = [](const Ref<SceneNode>& control, bool isOn) {
        DialogueUIControls::setControlActive(control, isOn);
    };
    set(line ? line->node() : nullptr, value);
    // On hiding, this frame is not switched off itself, unlike the others.
    if (value) set(frameOf(portraitImageMain), true);
    set(frameOf(portraitNameMain), value && (!areBoth || isMainSpeaking));
    set(frameOf(portraitImageSecondary), value && areBoth);
    set(frameOf(portraitNameSecondary), value && areBoth && !isMainSpeaking);
    set(panel, value);
    value ? showContinueButton() : hideContinueButton();
}

void SimpleSubtitleControls::hideContinueButton() {
    if (continueButton && !dontHideContinueButton) continueButton->node()->setActive(false);
}
void SimpleSubtitleControls::showContinueButton() {
    if (continueButton) continueButton->node()->setActive(true);
}

// The layout is judged by currentSubtitle and not by the argument, so it has to be this same
// subtitle by the time of the call.
void SimpleSubtitleControls::setSubtitle(const std::shared_ptr<Subtitle>& subtitle) {
    if (!subtitle->speakerInfo || !subtitle->listenerInfo) {
        setFormattedText(subtitle->formattedText);
        return hide();
    }
    // True when the other NPC speaks to the main character or to a third one. The listener then
    // takes the main place at scaleVal, and the speaker the second place at full scale.
    bool isBeside = areBothNPC() && !isMain();
    auto speaker = subtitle->getSpeakerPortraitSprite(), listener = subtitle->getListenerPortraitSprite();
    showPerson(portraitImageMain, isBeside ? listener : speaker, isBeside ? scaleVal : 1);
    if (areBothNPC())
        showPerson(portraitImageSecondary, isBeside ? speaker : listener, isBeside ? 1 : scaleVal);
    updateLanguage();
    show();
}

// Can be called again for a line already on screen: it rewrites the name and text and leaves the
// pictures alone.
void SimpleSubtitleControls::updateLanguage() {
    if (!currentSubtitle || !currentSubtitle->speakerInfo) return;
    auto& name = areBothNPC() && !isMain() ? portraitNameSecondary : portraitNameMain;
    if (name) name->text = currentSubtitle->speakerInfo->name();
    setFormattedText(currentSubtitle->formattedText);
}

void SimpleSubtitleControls::showPerson(const Ref<Image>& image, const Ref<Sprite>& sprite,
                                        float scale) const {
    if (!image) return;
    image->sprite = sprite;
    Tween::scale(image->node(), scale, scaleTime).ease(Ease::Linear);
}

void SimpleSubtitleControls::setFormattedText(const FormattedText& text) {
    if (!line) return;
    line->text = text.text;
    // The label's colour is remembered before the first change. Otherwise a black label whose
    // first line is emphasised in red would take red for its own colour and never get back to
    // black.
    if (!originalColor_) originalColor_ = line->colour;
    // The first emphasis colours the whole line; further ones have no effect here.
    line->colour = text.emphases.empty() ? *originalColor_ : text.emphases[0].color;
}

bool SimpleSubtitleControls::isTypewriterEffectActive() const {
    auto effect = line ? line->node()->get<ITypewriterEffect>() : nullptr;
    return effect && effect->isPlaying();
}

void SimpleSubtitleControls::stopTypeWriterEffect() {
    // A playing effect implies that both the line and the effect exist, so neither is checked
    // again.
    if (isTypewriterEffectActive()) line->node()->get<ITypewriterEffect>()->stop();
}

// Changes the picture of the present speaker alone, in the same place that setSubtitle chose for
// it; a listener's name is ignored.
void SimpleSubtitleControls::setActorPortraitTexture(const std::string& actorName,
                                                     const Ref<Sprite>& portrait) {
    if (!currentSubtitle || !currentSubtitle->speakerInfo ||
        currentSubtitle->speakerInfo->nameInDatabase != actorName)
        return;
    auto& image = areBothNPC() && !isMain() ? portraitImageSecondary : portraitImageMain;
    if (image) image->sprite = AbstractDialogueUI::getValidPortraitTexture(actorName, portrait);
}

}
