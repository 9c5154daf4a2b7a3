// A line of the story with plain pictures: the main character's large, whoever else speaks beside it.
#pragma once

#include "dialogue/ui/base/AbstractUISubtitleControls.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

// Shows one line of dialogue, with a name and a picture each for the main character and for one
// other speaker. The label's text is the state that counts: hasText reads it, and clearSubtitle
// empties it by sending an empty FormattedText through setFormattedText. isActive asks for the
// panel's state in the tree, so an inactive parent makes it false too.
class SimpleSubtitleControls : public AbstractUISubtitleControls {
public:
    Ref<SceneNode> panel;
    Ref<Label> line, portraitNameMain, portraitNameSecondary;
    Ref<Image> portraitImageMain, portraitImageSecondary;
    Ref<Button> continueButton;
    float scaleTime = 0.3f, scaleVal = 0.8f; // seconds; of those who don't speak

    bool isTypewriterEffectActive() const override;
    // A missing label counts as no text.
    bool hasText() const override { return line && !line->text.empty(); }
    void setActive(bool value) override;
    void setSubtitle(const std::shared_ptr<Subtitle>& subtitle) override;
    void clearSubtitle() override { setFormattedText({}); }
    void stopTypeWriterEffect() override;
    void setActorPortraitTexture(const std::string& actorName, const Ref<Sprite>& portrait) override;
    bool isActive() const override { return panel && panel->isActiveInTree(); }
    void updateLanguage() override;
    void hideContinueButton() override;
    void showContinueButton() override;

    static void describe(Describe<SimpleSubtitleControls>&);

private:
    bool isMain() const; // the main character speaks
    bool areBothNPC() const;
    void setFormattedText(const FormattedText& text);
    void showPerson(const Ref<Image>& image, const Ref<Sprite>& sprite, float scale) const;

    // Empty until a colour has been stored, so no colour has to stand for "not known yet".
    std::optional<Colour> originalColor_;
};

}
