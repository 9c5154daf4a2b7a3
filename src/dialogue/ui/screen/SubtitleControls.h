// A line of the story: two people who face each other, the one who speaks large and bright, the other smaller and
// darker; the text on a panel. Lines with `customView`, such as postcards, have a place of their own, the messenger, and so
// have those below a picture, the caption.
//
// Portraits are made once for each person and kept.
#pragma once

#include "dialogue/lines/IActorPortrait.h"
#include "dialogue/lines/ITypewriterEffect.h"
#include "dialogue/ui/base/AbstractUISubtitleControls.h"
#include "dialogue/ui/screen/PostcardView.h"
#include "engine/base/OrderedMap.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/tweens/UITweener.h"

namespace game {

class SubtitleControls : public AbstractUISubtitleControls {
public:
    struct DialogueControls {
        Ref<SceneNode> panel, blob; // what belongs to this side; the bubble with the text
        Ref<SceneNode> portraitContainer, tail, persNameContainer;
        Ref<Label> persName, phraseText;
        Ref<PostcardView> postcard;         // the messenger's, which brings its own text
        std::vector<Ref<UITweener>> tweens; // that bring the panel; the text waits for them
        std::string currentPersName;        // who stands here, by their name in the database
        static void describe(Describe<DialogueControls>&);
    };
    struct DialoguePos { // which sides are shown, and where the speaker stands
        bool left = false, right = false, speakerIsLeft = false;
    };

    DialogueControls leftConversant, rightConversant, messenger, caption;
    Ref<Button> continueButton;

    static DialoguePos subtitleViewParameters(const Subtitle* subtitle);

    bool isTypewriterEffectActive() const override;
    bool hasText() const override { return line() && !line()->text.empty(); }
    void setActive(bool value) override;
    void setSubtitle(const std::shared_ptr<Subtitle>& subtitle) override;
    void clearSubtitle() override;
    void hideContinueButton() override;
    void showContinueButton() override;
    void stopTypeWriterEffect() override;
    bool isActive() const override;
    void clear() { prevSubtitle_ = nullptr; } // the next line begins a conversation
    void updateLanguage() override;

    Ref<Label> line() const; // with the text of the present subtitle
    Ref<ITypewriterEffect> typewriter() const;
    // By names of the database; absent when they have none.
    Ref<IActorPortrait> portrait(const std::string& name) const;
    Ref<IActorPortrait> enableAndGetPortrait(const std::string& name) const;
    Ref<IActorPortrait> getConversantPortrait(bool isLeft) const;

    static void describe(Describe<SubtitleControls>&);

private:
    struct Portrait {
        Ref<IActorPortrait> face;
        Tween growing, brightening; // between speaking and listening
    };

    // Of a line that nobody says, or nothing.
    const DialogueControls* ownPlace(const std::shared_ptr<Subtitle>& subtitle) const;
    void setSubtitleView(const std::shared_ptr<Subtitle>& subtitle);
    void setPortraitAndName(DialogueControls& slot, const Subtitle& subtitle, bool speaker);
    void setPortrait(DialogueControls& slot, const Subtitle& subtitle, bool speaker);
    void setMoods(const CharacterInfo& character, const CharacterInfo* other, int pic) const;
    static void setRole(Portrait& portrait, bool speaker, bool hasChanged);
    void setName(const DialogueControls& slot, const Subtitle& subtitle,
                 const CharacterInfo& character) const;
    float bring(const DialogueControls& slot) const;
    void blockUI(bool value);
    Steplet continueAfter(double seconds);

    OrderedMap<std::string, Portrait> portraitFactories_; // by names of the database
    std::shared_ptr<Subtitle> prevSubtitle_;
    Steplet autoContinue_; // ends with its line
    bool showTween_ = false, blockUI_ = false;
};

}
