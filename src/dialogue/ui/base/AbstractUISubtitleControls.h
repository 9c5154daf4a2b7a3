// Shows one line of a conversation: who says it, and the text.
#pragma once

#include "dialogue/lines/Subtitle.h"
#include "dialogue/ui/base/AbstractUIControls.h"
#include "engine/assets/Sprite.h"
#include "engine/base/Event.h"

namespace game {

class AbstractUISubtitleControls : public AbstractUIControls {
public:
    bool dontHideContinueButton = false;
    std::shared_ptr<Subtitle> currentSubtitle;
    Event<std::shared_ptr<Subtitle>> showSubtitleEvent;

    virtual bool isTypewriterEffectActive() const { return false; }
    virtual bool hasText() const = 0;
    virtual void setSubtitle(const std::shared_ptr<Subtitle>& subtitle) = 0;
    virtual void clearSubtitle() = 0;
    virtual void hideContinueButton() {}
    virtual void showContinueButton() {}
    virtual void setActorPortraitTexture(const std::string& /*actorName*/, const Ref<Sprite>&) {}
    virtual void stopTypeWriterEffect() {}
    virtual void updateLanguage() {} // the line's texts have changed
    virtual bool isActive() const { return false; }

    // Without a text it hides, unless the player is spoken to.
    void showSubtitle(const std::shared_ptr<Subtitle>& subtitle);

    static void describe(Describe<AbstractUISubtitleControls>&);
};

}
